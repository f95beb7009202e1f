import { addDays } from '#/kit/text/calendar';
import type { CustomerRecord } from '#/model/customer';

export interface CustomerImport {
  id: string;
  time: Date;
  /** Only these can be taken back. */
  unchangedIds: string[];
  /** How many somebody has worked with since. */
  changed: number;
}

/** Edits, devices, visits and jobs all move `guncelleme`. */
const isUnchanged = ({ olusturma, guncelleme, arsiv }: CustomerRecord) =>
  guncelleme.getTime() === olusturma.getTime() && !arsiv;

export const unchangedCustomersOf = (importId: string, customers: readonly CustomerRecord[]) =>
  customers.filter((one) => one.aktarimId === importId && isUnchanged(one)).map(({ id }) => id);

/** The latest of the past week of which something can be taken back. */
export function lastCustomerImport(
  customers: readonly CustomerRecord[],
  now: Date,
): CustomerImport | undefined {
  const aWeekAgo = addDays(now, -7);
  const last = customers
    .filter((one) => one.aktarimId && one.olusturma >= aWeekAgo && isUnchanged(one))
    .reduce<CustomerRecord | undefined>(
      (latest, one) => (latest && latest.olusturma >= one.olusturma ? latest : one),
      undefined,
    );
  if (!last) return undefined;
  const { aktarimId: id, olusturma: time } = last;
  const unchangedIds = unchangedCustomersOf(id, customers);
  const all = customers.filter(({ aktarimId }) => aktarimId === id).length;
  return { id, time, unchangedIds, changed: all - unchangedIds.length };
}
