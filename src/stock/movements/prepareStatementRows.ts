import { roundToThousandths, sumOf } from '#/kit/text/numbers';
import { compareDates } from '#/kit/text/order';
import type { StockMovementRecord } from '#/model/stockMovement';

export type MovementPlace = StockMovementRecord['konum'];

export interface StockStatementData {
  /** Oldest first. */
  rows: readonly StockMovementRecord[];
  seesCosts: boolean;
}

export const movementsIn = (movements: readonly StockMovementRecord[], place: MovementPlace | null) =>
  place ? movements.filter(({ konum }) => konum === place) : movements;

/** From the movements as they are loaded: newest first. */
export function prepareStatementRows(
  movements: readonly StockMovementRecord[],
  seesCosts: boolean,
): StockStatementData {
  const rows = movements
    .filter(({ tur }) => seesCosts || tur !== 'maliyet')
    .reverse()
    // Of one moment, what goes out comes first: a transfer leaves one place before it reaches the other.
    .sort((a, b) => compareDates(a.tarih, b.tarih) || Number(a.miktar >= 0) - Number(b.miktar >= 0));
  return { rows, seesCosts };
}

export const statementHasVehicleRows = ({ rows }: StockStatementData) =>
  rows.some(({ konum }) => konum === 'arac');

interface StatementTotals {
  in: number;
  out: number;
  /** Moved between the depot and the vehicles: it neither came nor went. */
  moved: number;
}

const transfers = new Set(['zimmet', 'iade', 'aktarma']);

export function computeStatementTotals(rows: readonly StockMovementRecord[]): StatementTotals {
  const sums = { in: 0, out: 0 };
  const pairs = new Map<string, { in: number; out: number }>();
  for (const { tur, kaynak, tarih, miktar } of rows) {
    const direction = miktar > 0 ? 'in' : 'out';
    sums[direction] += Math.abs(miktar);
    if (!transfers.has(tur)) continue;
    const key = `${tur}|${kaynak || `@${tarih.getTime()}`}`;
    const pair = pairs.get(key) ?? { in: 0, out: 0 };
    pair[direction] += Math.abs(miktar);
    pairs.set(key, pair);
  }
  const moved = sumOf([...pairs.values()], (pair) => Math.min(pair.in, pair.out));
  return {
    in: roundToThousandths(sums.in - moved),
    out: roundToThousandths(sums.out - moved),
    moved: roundToThousandths(moved),
  };
}
