import { startOfMonth } from '#/kit/text/calendar';
import { formatDate } from '#/kit/text/dates';
import { numberWithGenitiveSuffix } from '#/kit/text/numberWithGenitiveSuffix';
import { joinNonBlankWithDot } from '#/kit/text/phrases';
import type { CustomerRecord } from '#/model/customer';

interface ListState {
  customers: readonly CustomerRecord[];
  maintenanceDue: ReadonlySet<string>;
  isWide: boolean;
  isSalesRep: boolean;
}

/** A phone tells the day, a wide screen how many customers wait for their maintenance. */
export function customerListSubtitle(list: ListState, now: Date): string {
  const { customers, maintenanceDue, isWide, isSalesRep } = list;
  const due = isWide && !isSalesRep ? customers.filter((one) => maintenanceDue.has(one.id)).length : 0;
  return joinNonBlankWithDot([
    isWide ? '' : formatDate(now, 'EEEE, d MMMM'),
    `${customers.length} müşteri`,
    due > 0 ? `${numberWithGenitiveSuffix(due)} bakımı geldi` : '',
  ]);
}

export function customersOfThisMonth(customers: readonly CustomerRecord[], now: Date): number {
  const start = startOfMonth(now);
  const end = startOfMonth(now, 1);
  return customers.filter(({ olusturma }) => olusturma >= start && olusturma < end).length;
}
