import { addDays, addMonths, daysBetween, startOfDay } from '#/kit/text/calendar';
import { clamp } from '#/kit/text/clamp';
import { formatDayMonth } from '#/kit/text/dates';
import { amountFieldText, enteredAmount } from '#/kit/text/money';
import type { AppointmentRecord } from '#/model/appointment';
import type { Checklist } from '#/model/checklist';
import { type ContractRecord, contract, contractToMap } from '#/model/contract';
import { contractVisitTime, followsContractDate } from '#/model/contractVisits';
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

/** A visit that its contract still moves is the one whose date is asked for. */
export const contractFormOf = (
  one: ContractRecord | undefined,
  now: Date,
  visit?: AppointmentRecord,
): ContractForm => ({
  ad: one?.ad ?? '',
  periyotAy: one?.periyotAy ?? 12,
  sonrakiZiyaret: visit?.zaman ?? one?.sonrakiZiyaret ?? startOfDay(addDays(now, 14)),
  bitis: one?.bitis ?? startOfDay(addMonths(now, 12)),
  renewsItself: one?.yenileme === 'otomatik',
  isFeePerVisit: one?.ucretTuru === 'ziyaret',
  fee: amountFieldText(one?.ucret ?? 0),
  discount: one?.indirimYuzde ? String(one.indirimYuzde) : '',
  cihazIdler: one?.cihazIdler ?? [],
  kontrolListesi: one?.kontrolListesi ?? null,
  not: one?.not ?? '',
});

/** Whether somebody still goes there once is for a person to decide. */
export const contractEndedText = (openVisit: AppointmentRecord | undefined) =>
  openVisit
    ? `Sözleşme sonlandırıldı. ${formatDayMonth(openVisit.zaman)} randevusu duruyor; gerekirse ayrıca iptal et.`
    : 'Sözleşme sonlandırıldı.';

export const nameMissing = 'Sözleşmenin adını yaz (ör. asansör aylık bakımı).';

/** What keeps a contract from running: one that is already over would be ended again at once. */
export function contractProblem({ ad, bitis, renewsItself }: ContractForm, now: Date): string | undefined {
  if (!ad.trim()) return nameMissing;
  if (renewsItself || daysBetween(now, bitis) <= 0) return undefined;
  return 'Bitiş günü geçmiş; ileri bir gün seç ya da otomatik yenilemeyi aç.';
}

/** A visit takes its fee from the contract when its amount is written, also one that was made before. */
export function changesVisitFee({ isFeePerVisit, fee }: ContractForm, stored: ContractRecord): boolean {
  const before = stored.ucretTuru === 'ziyaret' ? stored.ucret : 0;
  return isFeePerVisit && enteredAmount(fee) > 0 && enteredAmount(fee) !== before;
}

const enteredPercent = (typed: string) =>
  /^[+-]?\d+$/.test(typed.trim()) ? clamp(Number(typed), 0, 100) : 0;

const fieldsOfForm = (form: ContractForm, customer: CustomerRecord) => ({
  ad: form.ad,
  musteriId: customer.id,
  musteriAd: customerDisplayName(customer),
  musteriTel: customer.tel,
  adres: customer.adres,
  cihazIdler: [...form.cihazIdler],
  periyotAy: form.periyotAy,
  sonrakiZiyaret: form.sonrakiZiyaret,
  bitis: form.bitis,
  yenileme: form.renewsItself ? ('otomatik' as const) : ('elle' as const),
  ucretTuru: form.isFeePerVisit ? ('ziyaret' as const) : ('donemsel' as const),
  ucret: enteredAmount(form.fee),
  indirimYuzde: enteredPercent(form.discount),
  kontrolListesi: form.kontrolListesi,
  not: form.not,
});

/** For a `set`. */
export const newContract = (form: ContractForm, customer: CustomerRecord): Fields =>
  contractToMap({ ...fieldsOfForm(form, customer), durum: 'aktif' });

interface EditedContract {
  customer: CustomerRecord;
  stored: ContractRecord;
  /** Stands in the calendar already. */
  openVisit?: AppointmentRecord | undefined;
  durum: ContractRecord['durum'];
}

/** The visit that moves with its contract's date: then the form's date is about it. */
export const movableVisit = (openVisit: AppointmentRecord | undefined, stored: ContractRecord | undefined) =>
  openVisit && followsContractDate(openVisit, stored?.sonrakiZiyaret ?? null) ? openVisit : undefined;

const isMoved = ({ sonrakiZiyaret }: ContractForm, visit: AppointmentRecord | undefined) =>
  visit !== undefined && visit.zaman.getTime() !== sonrakiZiyaret.getTime();

/** When somebody goes there after the visit that stands in the calendar. */
export function visitAfterOpenOne(
  form: ContractForm,
  openVisit: AppointmentRecord,
  stored: ContractRecord,
): Date {
  const { sonrakiZiyaret, periyotAy } = stored;
  if (isMoved(form, movableVisit(openVisit, stored))) return addMonths(form.sonrakiZiyaret, form.periyotAy);
  if (sonrakiZiyaret && form.periyotAy === periyotAy) return sonrakiZiyaret;
  // The hour is the contract's: the open visit may have got one of its own.
  return contractVisitTime(sonrakiZiyaret ?? openVisit.zaman, addMonths(openVisit.zaman, form.periyotAy));
}

/** For an `update`. The server moves both dates on: an older one, written back, would open a visit once more. */
export function contractEdits(
  form: ContractForm,
  { customer, stored, openVisit, durum }: EditedContract,
): Fields {
  const isChosen = !openVisit || isMoved(form, movableVisit(openVisit, stored));
  const sonrakiZiyaret = isChosen ? form.sonrakiZiyaret : visitAfterOpenOne(form, openVisit, stored);
  const after = { ...stored, ...fieldsOfForm(form, customer), sonrakiZiyaret, durum };
  return contract.edited(stored, after, ['ucretTuru', 'ucret']);
}
