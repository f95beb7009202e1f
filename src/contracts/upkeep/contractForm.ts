import { addDays, addMonths, daysBetween, startOfDay } from '#/kit/text/calendar';
import { amountFieldText, enteredAmount } from '#/kit/text/money';
import type { Checklist } from '#/model/checklist';
import { type ContractRecord, contract, contractToMap } from '#/model/contract';
import { type CustomerRecord, customerDisplayName } from '#/model/customer';
import type { Fields } from '#/model/writes';

export const contractPeriods = [1, 3, 6, 12];

export interface ContractForm {
  ad: string;
  periyotAy: number;
  sonrakiZiyaret: Date;
  bitis: Date;
  renewsItself: boolean;
  isFeePerVisit: boolean;
  fee: string;
  discount: string;
  cihazIdler: readonly string[];
  kontrolListesi: Checklist | null;
  not: string;
}

/** A visit without an hour is planned for the morning. */
export const contractFormOf = (one: ContractRecord | undefined, now: Date): ContractForm => ({
  ad: one?.ad ?? '',
  periyotAy: one?.periyotAy ?? 12,
  sonrakiZiyaret: one?.sonrakiZiyaret ?? startOfDay(addDays(now, 14)),
  bitis: one?.bitis ?? startOfDay(addMonths(now, 12)),
  renewsItself: one?.yenileme === 'otomatik',
  isFeePerVisit: one?.ucretTuru === 'ziyaret',
  fee: amountFieldText(one?.ucret ?? 0),
  discount: one?.indirimYuzde ? String(one.indirimYuzde) : '',
  cihazIdler: one?.cihazIdler ?? [],
  kontrolListesi: one?.kontrolListesi ?? null,
  not: one?.not ?? '',
});

export const nameMissing = 'Sözleşmenin adını yaz (ör. asansör aylık bakımı).';

/** What keeps a contract from running: one that is already over would be ended again at once. */
export function contractProblem({ ad, bitis, renewsItself }: ContractForm, now: Date): string | undefined {
  if (!ad.trim()) return nameMissing;
  if (renewsItself || daysBetween(now, bitis) <= 0) return undefined;
  return 'Bitiş günü geçmiş; ileri bir gün seç ya da otomatik yenilemeyi aç.';
}

const enteredPercent = (typed: string) =>
  /^[+-]?\d+$/.test(typed.trim()) ? Math.min(Math.max(Number(typed), 0), 100) : 0;

interface ContractSource {
  customer: CustomerRecord;
  /** As the editor was opened with it. */
  before: ContractRecord | undefined;
}

/** For a merge: the server counts the visits. */
export function contractFields(
  form: ContractForm,
  { customer, before }: ContractSource,
  durum: ContractRecord['durum'],
  now: Date,
): Fields {
  const fields = contractToMap({
    ...(before ?? contract.read('', {}, now)),
    ad: form.ad,
    musteriId: customer.id,
    musteriAd: customerDisplayName(customer),
    musteriTel: customer.tel,
    adres: customer.adres,
    cihazIdler: [...form.cihazIdler],
    periyotAy: form.periyotAy,
    sonrakiZiyaret: form.sonrakiZiyaret,
    bitis: form.bitis,
    yenileme: form.renewsItself ? 'otomatik' : 'elle',
    ucretTuru: form.isFeePerVisit ? 'ziyaret' : 'donemsel',
    ucret: enteredAmount(form.fee),
    indirimYuzde: enteredPercent(form.discount),
    kontrolListesi: form.kontrolListesi,
    durum,
    not: form.not,
  });
  // The server moves both dates on. An older one, written back from this phone, would open a visit once more.
  for (const key of ['sonrakiZiyaret', 'bitis'] as const) {
    if (before?.[key] && before[key].getTime() === form[key].getTime()) delete fields[key];
  }
  return fields;
}
