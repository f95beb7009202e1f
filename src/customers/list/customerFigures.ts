import { isStillToBeMade } from '#/customers/card/customerVisits';
import { startOfDay } from '#/kit/text/calendar';
import type { AppointmentRecord } from '#/model/appointment';
import { type CustomerDeviceRecord, isMaintenanceDueSoon } from '#/model/device';
import { jobBalanceDue } from '#/model/job';
import { isQuoteDraftOrSent, type QuoteRecord } from '#/model/quote';
import { quoteOpenBalance } from '#/model/quoteBalance';
import type { Receivables } from '#/model/receivables';
import type { UserRecord } from '#/model/user';

/** What the list says of each customer, by his id; who isn't there has none. */
export interface CustomerFigures {
  openQuotes: ReadonlyMap<string, number>;
  balances: ReadonlyMap<string, number>;
  devices: ReadonlyMap<string, number>;
  maintenanceDue: ReadonlySet<string>;
  nextAppointments: ReadonlyMap<string, AppointmentRecord>;
}

interface Records {
  devices: readonly CustomerDeviceRecord[];
  appointments: readonly AppointmentRecord[];
  receivables: Receivables;
  /** A sales representative's own; he has quotes where others have jobs. */
  representativeQuotes?: readonly QuoteRecord[];
  business: UserRecord;
}

export function customerFigures(records: Records, now: Date): CustomerFigures {
  const { devices, appointments, receivables, representativeQuotes, business } = records;
  const { jobs, sales } = representativeQuotes ? { jobs: [], sales: representativeQuotes } : receivables;
  const owed = [
    ...jobs.map((job) => ({ musteriId: job.musteriId, amount: jobBalanceDue(job) })),
    ...sales.map((sale) => ({ musteriId: sale.musteriId, amount: quoteOpenBalance(sale) })),
  ];
  const today = startOfDay(now);
  const nextAppointments = new Map<string, AppointmentRecord>();
  for (const one of appointments) {
    if (!isStillToBeMade(one, business, today)) continue;
    const first = nextAppointments.get(one.musteriId);
    // Work that nobody finished counts until something lies ahead again.
    if (!first || (first.zaman < today && one.zaman >= today)) nextAppointments.set(one.musteriId, one);
  }
  return {
    openQuotes: sumByCustomer((representativeQuotes ?? []).filter(isQuoteDraftOrSent), () => 1),
    balances: sumByCustomer(
      owed.filter(({ amount }) => amount >= 1),
      ({ amount }) => amount,
    ),
    devices: sumByCustomer(devices, () => 1),
    maintenanceDue: new Set(
      devices.filter((one) => isMaintenanceDueSoon(one, now)).map((one) => one.musteriId),
    ),
    nextAppointments,
  };
}

function sumByCustomer<T extends { musteriId: string }>(records: readonly T[], amount: (one: T) => number) {
  const sums = new Map<string, number>();
  for (const one of records) sums.set(one.musteriId, (sums.get(one.musteriId) ?? 0) + amount(one));
  return sums;
}
