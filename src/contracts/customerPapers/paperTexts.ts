import { deviceSummary } from '#/field/workshop/intakeTexts';
import { formatDateDdMmYyyy } from '#/kit/text/dates';
import { formatLira } from '#/kit/text/money';
import { joinNonBlankWithDot } from '#/kit/text/phrases';
import { type ContractRecord, contractPeriodLabel } from '#/model/contract';
import { jobBalanceDue, jobTotal, jobWorkSummary } from '#/model/job';
import type { DoneWork } from '#/model/jobOfVisit';
import { type QuoteRecord, quoteNetTotal, quoteNumberLabel } from '#/model/quote';
import { intakeNumberOrWaiting, type WorkshopIntake } from '#/model/workshopIntake';

export interface PaperTexts {
  title: string;
  subtitle: string;
}

/** What was sold or agreed on before gets the number of its form only when somebody opens it. */
export const hasServiceForm = ({ formNo, visit }: DoneWork) => Boolean(formNo) || visit?.kontrol === 'tamam';

export function serviceFormTexts(job: DoneWork): PaperTexts {
  const due = jobBalanceDue(job);
  return {
    title: `${job.formNo ? `Form ${job.formNo}` : 'Form'} · ${jobWorkSummary(job)}`,
    subtitle: joinNonBlankWithDot([
      formatDateDdMmYyyy(job.tarih),
      job.visit ? '' : formatLira(jobTotal(job)),
      due > 0 ? `kalan ${formatLira(due)}` : '',
      job.iptal ? 'iptal edildi' : '',
    ]),
  };
}

const outcomes: Partial<Record<string, string>> = {
  kabul: 'satış',
  ret: 'olmadı',
  iptal: 'iptal',
  revize: 'revize edildi',
};

export const quoteTexts = (quote: QuoteRecord): PaperTexts => ({
  title: `${quoteNumberLabel(quote)} · ${formatLira(quoteNetTotal(quote))}`,
  subtitle: joinNonBlankWithDot([
    formatDateDdMmYyyy(quote.tarih),
    quote.aciklama,
    outcomes[quote.durum] ?? 'açık',
  ]),
});

/** A sale at the customer's home has a contract even when nobody has signed on the phone. */
export const hasSalesContract = ({ sozlesme, isyeriDisi }: QuoteRecord) => sozlesme !== null || isyeriDisi;

export const salesContractTexts = (quote: QuoteRecord): PaperTexts => ({
  title: `${quote.isyeriDisi ? 'Evde satış sözleşmesi' : 'Satış sözleşmesi'} · ${quoteNumberLabel(quote)}`,
  subtitle: signingState(quote),
});

function signingState({ sozlesme }: QuoteRecord): string {
  if (!sozlesme) return 'yazdırılıp el yazısıyla tamamlanır';
  return sozlesme.satisciImza
    ? `imzalı · ${formatDateDdMmYyyy(sozlesme.tarih)}`
    : 'müşteri imzaladı · firma imzası bekleniyor';
}

const places: Record<string, string> = { hazir: 'hazır, teslim bekliyor', iade: 'geri verildi' };

/** `serverNumbers`: the business works in a team, so the server numbers its papers. */
export const deliveryTexts = (intake: WorkshopIntake, serverNumbers: boolean): PaperTexts => ({
  title: joinNonBlankWithDot([intakeNumberOrWaiting(intake, serverNumbers), deviceSummary(intake)]),
  subtitle: `${formatDateDdMmYyyy(intake.tarih)} · ${places[intake.durum] ?? 'atölyede'}`,
});

export const maintenanceContractTexts = ({ ad, periyotAy, bitis, durum }: ContractRecord): PaperTexts => ({
  title: ad,
  subtitle: joinNonBlankWithDot([
    contractPeriodLabel(periyotAy),
    bitis ? `bitiş ${formatDateDdMmYyyy(bitis)}` : '',
    durum === 'aktif' ? '' : 'bitti',
  ]),
});
