import type { AppointmentRecord } from '#/model/appointment';
import type { UserRights } from '#/model/rights';
import { applyPriceAndCostRights, type StockCardCosts, type StockCardRecord } from '#/model/stockCard';
import type { UserRecord } from '#/model/user';

/** Older work stands first. One that was moved to today meanwhile is already in the main list. */
export function mergeAppointments(
  main: readonly AppointmentRecord[],
  ...older: (readonly AppointmentRecord[])[]
): AppointmentRecord[] {
  const listed = new Set(main.map((one) => one.id));
  const missing = older.flat().filter((one) => !listed.has(one.id));
  return [...new Map(missing.map((one) => [one.id, one])).values(), ...main];
}

/** Whoever left the team keeps his account, but isn't offered for work any more. */
export const activeTeamMembers = (accounts: readonly UserRecord[], { ekip }: UserRecord) =>
  accounts.filter((one) => one.id in ekip && !one.durdu);

type Costs = Partial<StockCardCosts>;

/**
 * Lays costs and prices over the cards. A card of which nothing changed stays the same object: thousands of them
 * are joined again whenever one piece is taken from the shelf.
 */
export function stockCardJoiner(rights: Pick<UserRights, 'seesCosts' | 'seesPrices'>) {
  const known = new WeakMap<StockCardRecord, { costs?: Costs; price?: number; joined: StockCardRecord }>();
  return (
    cards: readonly StockCardRecord[],
    costsById: ReadonlyMap<string, Costs>,
    pricesById: ReadonlyMap<string, number>,
  ): StockCardRecord[] =>
    cards.map((card) => {
      const costs = costsById.get(card.id);
      const price = pricesById.get(card.id);
      const before = known.get(card);
      if (before && before.costs === costs && before.price === price) return before.joined;
      const [joined] = applyPriceAndCostRights([card], rights, costsById, pricesById);
      known.set(card, { costs, price, joined: joined! });
      return joined!;
    });
}
