import { matchesAnyKeyword } from '#/kit/text/phrases';
import type { JobRecord } from '#/model/job';
import { findServiceCategory, maintenanceWorkKindsFor, type Trades } from '#/model/serviceCategories/lookups';

/**
 * Who puts in the first device of a customer and names none in the job is never reminded of its maintenance. Null where
 * none is missing; else with the trade whose work it was, if just one of the business's trades has it.
 */
export function deviceToAdd(
  { cihazId, islemler }: Pick<JobRecord, 'cihazId' | 'islemler'>,
  trades: Trades,
): { meslekId?: string } | null {
  if (cihazId) return null;
  const own = trades.professions.filter(({ id }) => trades.chosen.includes(id));
  const its = own.filter((trade) =>
    islemler.some(
      (work) =>
        trade.islemler.includes(work) || findServiceCategory({ name: work }, trades)?.key === trade.id,
    ),
  );
  const [only, ...others] = its;
  const trade = others.length === 0 ? only : undefined;
  const kinds = maintenanceWorkKindsFor(trades, trade && { meslekId: trade.id, meslekAdi: trade.ad });
  // A tap has no maintenance, whatever else the business works in.
  const isRemindedOf = (trade ? [trade] : own).some(({ bakimAy }) => bakimAy > 0);
  return isRemindedOf && matchesAnyKeyword(islemler, kinds) ? { ...(trade && { meslekId: trade.id }) } : null;
}
