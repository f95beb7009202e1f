import { daysBetween } from '#/kit/text/calendar';
import { formatDate, relativeDayText } from '#/kit/text/dates';
import { formatLira } from '#/kit/text/money';
import { sumOf } from '#/kit/text/numbers';
import { compareDates, groupedBy } from '#/kit/text/order';
import { joinNonBlankWithDot } from '#/kit/text/phrases';
import { toLowerCaseTr } from '#/kit/text/turkish';
import type { AppointmentRecord } from '#/model/appointment';
import {
  appointmentStateLabel,
  countsAsWork,
  isAppointmentOpen,
  isAppointmentOverrunning,
  isSurveyAppointment,
  isUnderway,
} from '#/model/appointmentState';
import { countsForEarnings } from '#/model/earnings';
import { type JobRecord, jobBalanceDue, jobWorkSummary } from '#/model/job';
import { type QuoteRecord, quoteNetTotal, quoteNumberLabel } from '#/model/quote';
import { quoteOpenBalance, quoteRestLabel } from '#/model/quoteBalance';
import type { Receivables } from '#/model/receivables';

/** What a tap on a card opens. */
export interface PipelineTarget {
  /** Of the quote, visit or technician; for money on a job the customer's. */
  id: string;
  kind: 'randevu' | 'teklif' | 'planTeklif' | 'planKesif' | 'kontrol' | 'is' | 'hakedis';
}

/** A piece of open work. */
export interface WorkPipelineItem {
  title: string;
  subtitle: string;
  status: string;
  /** Null while nobody knows what the work is worth. */
  amount: number | null;
  /** Since when it waits in its stage, or the day ahead that it is planned for. */
  date: Date;
  target: PipelineTarget;
}

const stageTitles = {
  kesif: 'Keşif',
  teklif: 'Teklif',
  onay: 'Onay bekliyor',
  planlama: 'Planlama',
  sahada: 'Sahada',
  kontrol: 'Son kontrol',
  tahsilat: 'Tahsilat',
  hakedis: 'Hak ediş',
} as const;
export type WorkStageKey = keyof typeof stageTitles;

export interface WorkPipelineStage {
  key: WorkStageKey;
  title: string;
  /** Those that wait longest come first. */
  items: WorkPipelineItem[];
}

export interface OpenWork {
  appointments: readonly AppointmentRecord[];
  surveysAwaitingJob: readonly AppointmentRecord[];
  awaitingControl: readonly AppointmentRecord[];
  quotes: readonly QuoteRecord[];
  awaitingApproval: readonly QuoteRecord[];
  salesAwaitingAppointment: readonly QuoteRecord[];
  /** Null for those who collect no money: the stage is left out. */
  receivables: Receivables | null;
  /** Whether the technicians' pay has a stage. */
  showFinance: boolean;
  /** By uid. Null in a business that keeps no staff accounts: the pay noted on the visits counts then. */
  technicianBalances: ReadonlyMap<string, { name: string; balance: number }> | null;
  /** Both give "" for somebody who isn't known. */
  memberName: (uid: string) => string;
  customerName: (customerId: string) => string;
}

/** All open work of the business, from the survey to the technician's pay. */
export function buildWorkPipelineItems(work: OpenWork, now: Date): WorkPipelineStage[] {
  const stages = [
    stage('kesif', surveyCards(work)),
    stage('teklif', quoteCards(sentQuotes(work.quotes), work)),
    stage('onay', quoteCards(work.awaitingApproval, work)),
    stage('planlama', planningCards(work)),
    stage('sahada', fieldCards(work, now)),
    stage('kontrol', controlCards(work)),
  ];
  if (work.receivables) stages.push(stage('tahsilat', moneyCards(work.receivables, work, now)));
  if (work.showFinance) stages.push(stage('hakedis', payCards(work, now)));
  return stages;
}

function stage(key: WorkStageKey, cards: WorkPipelineItem[]): WorkPipelineStage {
  const items = cards.sort((a, b) => compareDates(a.date, b.date));
  return { key, title: stageTitles[key], items };
}

export function stageSumText(key: WorkStageKey, cards: readonly WorkPipelineItem[]): string {
  if (key === 'kesif') return cards.length > 0 ? 'tutar keşifte belli olur' : '';
  const sum = sumOf(cards, (card) => card.amount ?? 0);
  if (sum === 0) return '';
  return key === 'tahsilat' ? `${formatLira(sum)} kalan` : formatLira(sum);
}

const daysWaiting = ({ date }: Pick<WorkPipelineItem, 'date'>, now: Date) =>
  Math.max(daysBetween(now, date), 0);
export const isWaitingTooLong = (card: Pick<WorkPipelineItem, 'date'>, now: Date) =>
  daysWaiting(card, now) > 3;

/** "4 gündür bekliyor", "1 gün", "bugün"; of a day ahead "yarın", "12 gün sonra". */
export function waitingAgeText(card: Pick<WorkPipelineItem, 'date'>, now: Date): string {
  const days = daysWaiting(card, now);
  if (days === 0) return relativeDayText(card.date, now);
  return isWaitingTooLong(card, now) ? `${days} gündür bekliyor` : `${days} gün`;
}

const dayAndMonth = (date: Date) => formatDate(date, 'dd.MM');
const customerTitle = ({ musteriAd }: { musteriAd: string }) => musteriAd.trim() || 'Müşteri';
const sentQuotes = (quotes: readonly QuoteRecord[]) => quotes.filter((one) => one.durum === 'gonderildi');
const quoteDescription = (one: QuoteRecord) => one.aciklama.trim() || quoteNumberLabel(one);

const visitCard = (one: AppointmentRecord, kind: PipelineTarget['kind'], unnamed: string) => ({
  title: customerTitle(one),
  subtitle: one.aciklama.trim() || unnamed,
  amount: null,
  date: one.zaman,
  target: { id: one.id, kind },
});

const quoteCard = (one: QuoteRecord, kind: PipelineTarget['kind']) => ({
  title: customerTitle(one),
  subtitle: quoteDescription(one),
  amount: quoteNetTotal(one),
  date: one.tarih,
  target: { id: one.id, kind },
});

const surveyCards = ({ appointments }: OpenWork): WorkPipelineItem[] =>
  appointments
    .filter((one) => isSurveyAppointment(one) && isAppointmentOpen(one))
    .map((one) => ({ ...visitCard(one, 'randevu', 'Keşif'), status: one.atananAd || 'atanmadı' }));

const quoteCards = (quotes: readonly QuoteRecord[], { memberName }: OpenWork): WorkPipelineItem[] =>
  quotes.map((one) => ({
    ...quoteCard(one, 'teklif'),
    status: (one.hazirlayanUid && memberName(one.hazirlayanUid)) || '—',
  }));

/** The worth of a visit is that of its quote, if that is among the loaded ones. */
function worthOfVisits({ quotes }: OpenWork): (one: AppointmentRecord) => number | null {
  const totals = new Map(quotes.map((one) => [one.id, quoteNetTotal(one)]));
  return ({ teklifId }) => totals.get(teklifId ?? '') ?? null;
}

const isJobVisit = (one: AppointmentRecord) => countsAsWork(one) && !isSurveyAppointment(one);

function planningCards(work: OpenWork): WorkPipelineItem[] {
  const worth = worthOfVisits(work);
  const sales = work.salesAwaitingAppointment.map((one) => ({
    ...quoteCard(one, 'planTeklif'),
    status: 'iş günü verilmedi',
    date: one.sonucTarihi ?? one.tarih,
  }));
  const surveys = work.surveysAwaitingJob.map((one) => ({
    ...visitCard(one, 'planKesif', 'Keşif yapıldı'),
    status: 'iş randevusu verilmedi',
    date: one.musteriImzaTarihi ?? one.zaman,
  }));
  const planned = work.appointments
    .filter((one) => isJobVisit(one) && one.durum === 'bekliyor')
    .map((one) => ({
      ...visitCard(one, 'randevu', 'İş'),
      status: one.atananAd ? `${one.atananAd} · ${dayAndMonth(one.zaman)}` : 'usta atanmadı',
      amount: worth(one),
    }));
  return [...sales, ...surveys, ...planned];
}

function fieldCards(work: OpenWork, now: Date): WorkPipelineItem[] {
  const worth = worthOfVisits(work);
  return work.appointments
    .filter((one) => isJobVisit(one) && isUnderway(one))
    .map((one) => {
      const state = isAppointmentOverrunning(one, now)
        ? 'süresini aştı'
        : toLowerCaseTr(appointmentStateLabel(one));
      return {
        ...visitCard(one, 'randevu', 'İş'),
        status: joinNonBlankWithDot([one.atananAd, state]),
        amount: worth(one),
        date: one.baslama ?? one.yolaCikis ?? one.zaman,
      };
    });
}

function controlCards(work: OpenWork): WorkPipelineItem[] {
  const worth = worthOfVisits(work);
  return work.awaitingControl.map((one) => {
    const card = visitCard(one, 'kontrol', 'İş');
    const missing = one.eksikler.filter((item) => !item.kapandi).length;
    return {
      ...card,
      subtitle: one.kontrol === 'eksik' ? `${card.subtitle} · ${missing} eksik` : card.subtitle,
      status: one.atananAd || '—',
      amount: worth(one),
      date: one.musteriImzaTarihi ?? one.zaman,
    };
  });
}

function moneyCards({ jobs, sales }: Receivables, { customerName }: OpenWork, now: Date): WorkPipelineItem[] {
  const ofJobs = jobs.map((one) => ({
    title: customerName(one.musteriId).trim() || 'Müşteri',
    subtitle: jobWorkSummary(one),
    status: jobMoneyStatus(one, now),
    amount: jobBalanceDue(one),
    date: one.odemeGunu ?? one.tarih,
    target: { id: one.musteriId, kind: 'is' as const },
  }));
  const ofSales = sales.map((one) => ({
    ...quoteCard(one, 'teklif'),
    subtitle: `${quoteDescription(one)} · ${quoteRestLabel(one)}`,
    status: paidShare(one),
    amount: quoteOpenBalance(one),
    date: one.sonucTarihi ?? one.tarih,
  }));
  return [...ofJobs, ...ofSales];
}

const paidShare = ({ odenen }: { odenen: number }) => (odenen < 1 ? 'ödenmedi' : 'kısmi ödeme');

function jobMoneyStatus(one: JobRecord, now: Date): string {
  if (!one.odemeGunu) return jobBalanceDue(one) < 1 ? 'ödenmedi' : paidShare(one);
  return daysBetween(one.odemeGunu, now) < 0
    ? 'ödeme günü geçti'
    : `ödeme günü ${dayAndMonth(one.odemeGunu)}`;
}

function payCards({ technicianBalances, appointments }: OpenWork, now: Date): WorkPipelineItem[] {
  if (!technicianBalances) return payNotedOnVisits(appointments);
  return [...technicianBalances]
    .filter(([, { balance }]) => balance >= 1)
    .map(([uid, { name, balance }]) => ({
      title: name.trim() || 'Usta',
      subtitle: 'bakiye',
      status: 'ödenecek',
      amount: balance,
      date: now,
      target: { id: uid, kind: 'hakedis' },
    }));
}

function payNotedOnVisits(appointments: readonly AppointmentRecord[]): WorkPipelineItem[] {
  const unpaid = appointments.filter((one) => one.hakedis >= 1 && countsForEarnings(one));
  return [...groupedBy(unpaid, (one) => one.atananUid ?? '')].map(([uid, visits]) => ({
    title: visits[0]!.atananAd || 'Usta',
    subtitle: `${visits.length} iş`,
    status: 'bakiyeye yazıldı',
    amount: sumOf(visits, (one) => one.hakedis),
    date: visits.map((one) => one.zaman).sort(compareDates)[0]!,
    target: { id: uid, kind: 'hakedis' },
  }));
}
