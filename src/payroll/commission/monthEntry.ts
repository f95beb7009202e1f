import { formatLira } from '#/kit/text/money';
import { joinNonBlankWithDot } from '#/kit/text/phrases';
import type { StaffMovementRecord } from '#/model/staffMovement';
import type { NewStaffEntry } from '#/payroll/actions/staffEntry';
import {
  commissionFigures,
  commissionSummaryLine,
  type SalespersonMonth,
} from '#/payroll/commission/salespersonMonth';

type MonthlyPay = 'maas' | 'satisPrimi';

/** What somebody got for the month; undefined also when it was cancelled, for then it is due again. */
export const postedEntry = (entries: readonly StaffMovementRecord[], kind: MonthlyPay, uid: string) =>
  entries.find(({ tur, kisiUid, iptal }) => tur === kind && kisiUid === uid && !iptal);

/**
 * Two phones that write the same pay write the same document, and the server keeps the first. After a cancelled
 * entry the next free name is taken. `taken` are the ids of all entries of the month.
 */
export function staffEntryIdFor(
  kind: MonthlyPay,
  uid: string,
  month: string,
  taken: ReadonlySet<string>,
): string {
  const plain = `${kind}_${uid}_${month}`;
  let id = plain;
  for (let count = 2; taken.has(id); count++) id = `${plain}_${count}`;
  return id;
}

/** Now; for a past month its last minute. */
export function postingDateFor({ end }: { end: Date }, now: Date): Date {
  const lastMinute = new Date(end.getTime() - 60_000);
  return now < lastMinute ? now : lastMinute;
}

/** The sums that a breakdown begins and ends with. The rule between them may change: it holds from then on. */
const salesIn = (breakdown: string) =>
  breakdown
    .replaceAll('\u00a0', ' ')
    .split(' · ')
    .filter((part) => part.endsWith(' satış') || part.startsWith('fark '))
    .join();

/** True when something was sold, fell through or cost more after the month's commission was written. */
export const haveSalesChanged = ({ dokum }: Pick<StaffMovementRecord, 'dokum'>, month: SalespersonMonth) =>
  dokum !== '' && salesIn(dokum) !== salesIn(commissionSummaryLine(month));

/** A commission as it is earned; `amount` may differ from what was worked out, and then says so. */
export function commissionEntry(
  month: SalespersonMonth,
  amount: number,
  when: Pick<StaffMovementRecord, 'donem' | 'tarih'>,
): NewStaffEntry {
  const { payable } = commissionFigures(month);
  const dokum = joinNonBlankWithDot([
    commissionSummaryLine(month),
    amount === payable ? '' : `hesaplanan ${formatLira(payable)}`,
  ]);
  return { ...when, tur: 'satisPrimi', tutar: amount, etki: amount, dokum };
}
