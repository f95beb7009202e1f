import { formatDecimalTr, roundToThousandths, sumOf } from '#/kit/text/numbers';
import { compareByNamePlain } from '#/kit/text/order';
import { type MaterialLine, newMaterialLine } from '#/model/materialLine';
import { type MaterialRequestRecord, materialRequestLines } from '#/model/materialRequest';
import {
  awaitsTechnicianConfirmation,
  isCorrectionRequested,
  isStillWanted,
} from '#/model/materialRequestState';
import type { StockCardRecord } from '#/model/stockCard';
import type { StockCustodyRecord } from '#/model/stockCustody';
import type { VehicleLevelLine, VehicleLevels } from '#/model/vehicleLevels';

export const vehicleQuantityOf = (custody: StockCustodyRecord | null, cardId: string) =>
  sumOf(
    (custody?.lines ?? []).filter((line) => line.stokId === cardId),
    (line) => line.miktar,
  );

/** Asked for or handed over, but not yet confirmed: from then on it lies in the vehicle. */
const isOnItsWay = (one: MaterialRequestRecord) =>
  (one.tur === 'liste' || one.tur === 'ek') &&
  isStillWanted(one) &&
  (one.durum === 'bekliyor' ||
    one.durum === 'hazir' ||
    awaitsTechnicianConfirmation(one) ||
    isCorrectionRequested(one));

/** What was asked for this very vehicle would be nobody's, should it be removed meanwhile. */
export const awaitsMaterial = (requests: readonly MaterialRequestRecord[], holderId: string) =>
  requests.some((one) => one.tasiyici === holderId && isOnItsWay(one));

/** By stock card, of the requests that concern a vehicle. */
export function incomingQuantities(requests: readonly MaterialRequestRecord[]): Map<string, number> {
  const incoming = new Map<string, number>();
  for (const { stokId, miktar } of requests.filter(isOnItsWay).flatMap(materialRequestLines)) {
    if (stokId && miktar > 0) incoming.set(stokId, (incoming.get(stokId) ?? 0) + miktar);
  }
  return incoming;
}

const fullQuantity = ({ enAz, enCok }: VehicleLevelLine) => Math.max(enAz, enCok);

/**
 * What fills a vehicle up again: everything that has fallen below its minimum. What is in the `archive` nobody can hand
 * over; phones without a stock list know of none.
 */
export function computeRestockLines(
  custody: StockCustodyRecord | null,
  levels: VehicleLevels,
  incoming: ReadonlyMap<string, number>,
  archive: readonly StockCardRecord[] = [],
): MaterialLine[] {
  const archived = new Set(archive.map(({ id }) => id));
  return Object.values(levels.kalemler)
    .filter(({ stokId }) => !archived.has(stokId))
    .flatMap((level) => {
      const { ad, birim, stokId, enAz } = level;
      const there = vehicleQuantityOf(custody, stokId) + (incoming.get(stokId) ?? 0);
      const miktar = roundToThousandths(fullQuantity(level) - there);
      if (enAz <= there || miktar <= 0) return [];
      return [newMaterialLine({ ad, miktar, birim, stokId })];
    })
    .sort(compareByNamePlain);
}

/** "En azın altında · en az 5 · en çok 10" */
export function levelNoteForLine(levels: VehicleLevels | null, item: MaterialLine): string | null {
  const level = item.stokId ? levels?.kalemler[item.stokId] : undefined;
  if (!level || level.enAz <= 0) return null;
  const short = level.enAz > item.miktar ? 'En azın altında · ' : '';
  return `${short}en az ${formatDecimalTr(level.enAz)} · en çok ${formatDecimalTr(fullQuantity(level))}`;
}
