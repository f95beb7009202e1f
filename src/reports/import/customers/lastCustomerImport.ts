import { addDays } from '#/kit/text/calendar';
import { compareDates } from '#/kit/text/order';
import { type CustomerRecord, isAsEntered } from '#/model/customer';

export interface LastCustomerImport {
  time: Date;
  /** Only these can be taken back. */
  unchangedIds: string[];
  /** How many somebody has worked with since. */
  changed: number;
}

/** The latest of the past week of which something can be taken back. */
export function lastCustomerImport(
  customers: readonly CustomerRecord[],
  now: Date,
): LastCustomerImport | undefined {
  const aWeekAgo = addDays(now, -7);
  const last = customers
    .filter((one) => one.aktarimId && one.olusturma >= aWeekAgo && isAsEntered(one))
    .sort((a, b) => compareDates(b.olusturma, a.olusturma))[0];
  if (!last) return undefined;
  const all = customers.filter(({ aktarimId }) => aktarimId === last.aktarimId);
  const unchangedIds = all.filter(isAsEntered).map(({ id }) => id);
  return { time: last.olusturma, unchangedIds, changed: all.length - unchangedIds.length };
}
