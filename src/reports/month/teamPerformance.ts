import { isSameDay } from '#/kit/text/calendar';
import { sumOf } from '#/kit/text/numbers';
import type { AppointmentRecord } from '#/model/appointment';
import { commissionAmount } from '#/model/commissionRule';
import { type QuoteRecord, quoteNetTotal } from '#/model/quote';
import { salesStaffByUid } from '#/model/rights';
import type { UserRecord } from '#/model/user';

export interface SellerMonth {
  name: string;
  sales: number;
  turnover: number;
  /** Undefined for whoever gets none. */
  commission?: number;
}

/** Who sold how much; the best comes first. A rate of his own takes the place of the business's. */
export function sellersOfMonth(
  sales: readonly QuoteRecord[],
  business: UserRecord,
  ownRates: ReadonlyMap<string, number>,
): SellerMonth[] {
  const staff = salesStaffByUid(business);
  // What nobody prepared, the owner sold.
  const sellerOf = (one: QuoteRecord) => one.hazirlayanUid || business.id;
  return [...new Set(sales.map(sellerOf))]
    .map((uid) => {
      const sold = sales.filter((one) => sellerOf(one) === uid);
      const turnover = sumOf(sold, quoteNetTotal);
      const rule = { ...business.primKurali, oran: ownRates.get(uid) || business.primKurali.oran };
      return {
        name: sellerName(uid, business),
        sales: sold.length,
        turnover,
        ...(staff.has(uid) && rule.oran > 0 && { commission: commissionAmount(rule, turnover) }),
      };
    })
    .sort((a, b) => b.turnover - a.turnover);
}

function sellerName(uid: string, { id, ekip }: UserRecord): string {
  return ekip[uid]?.ad || (uid === id ? 'Patron' : 'Eski çalışan');
}

export interface TechnicianMonth {
  name: string;
  finished: number;
  /** 0 when no job was timed. Work that went on another day has a night in it, so it tells no duration. */
  averageMinutes: number;
  pay: number;
  /** Jobs whose report lacked something. */
  incomplete: number;
}

/** Who finished how many jobs; the busiest comes first. */
export function techniciansOfMonth(visits: readonly AppointmentRecord[]): TechnicianMonth[] {
  const nameOf = (one: AppointmentRecord) => one.atananAd.trim();
  return [...new Set(visits.map(nameOf))]
    .filter((name) => name !== '')
    .map((name) => {
      const done = visits.filter((one) => nameOf(one) === name);
      const minutes = done.flatMap(({ baslama, kapanis }) =>
        baslama && kapanis && baslama < kapanis && isSameDay(baslama, kapanis)
          ? Math.trunc((+kapanis - +baslama) / 60_000)
          : [],
      );
      const total = minutes.reduce((sum, one) => sum + one, 0);
      return {
        name,
        finished: done.length,
        averageMinutes: minutes.length > 0 ? Math.trunc(total / minutes.length) : 0,
        pay: sumOf(done, ({ hakedis }) => Math.max(hakedis, 0)),
        incomplete: done.filter(({ eksikler }) => eksikler.length > 0).length,
      };
    })
    .sort((a, b) => b.finished - a.finished);
}
