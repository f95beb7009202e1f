import { isSameDay } from '#/kit/text/calendar';
import type { StockCardRecord } from '#/model/stockCard';

export interface StockUpload {
  id: string;
  /** When its last card arrived. */
  time: Date;
  /** Cards that nobody has used since: only these can be taken back. */
  untouched: StockCardRecord[];
  /** How many have moved. */
  moved: number;
}

const isUntouched = ({ sonHareket }: StockCardRecord) =>
  sonHareket.tur === 'acilis' && sonHareket.an !== null;

/** What came with one upload; undefined once nothing of it can be taken back. */
export function stockUpload(
  activeCards: readonly StockCardRecord[],
  uploadId: string,
): StockUpload | undefined {
  const cards = activeCards.filter(({ aktarimId }) => uploadId !== '' && aktarimId === uploadId);
  const untouched = cards.filter(isUntouched);
  if (untouched.length === 0) return undefined;
  const time = new Date(Math.max(...untouched.map(({ sonHareket }) => sonHareket.an!.getTime())));
  return { id: uploadId, time, untouched, moved: cards.length - untouched.length };
}

/** A long list reaches the phone in parts: until the last has come, only some of an upload could be taken back. */
export function holdsAll(cards: readonly StockCardRecord[], ids: ReadonlySet<string>): boolean {
  const known = new Set(cards.map(({ id }) => id));
  return [...ids].every((id) => known.has(id));
}

export function lastStockUploadToday(
  activeCards: readonly StockCardRecord[],
  now: Date,
): StockUpload | undefined {
  const ids = new Set(activeCards.map(({ aktarimId }) => aktarimId));
  return [...ids]
    .flatMap((id) => stockUpload(activeCards, id) ?? [])
    .filter(({ time }) => isSameDay(time, now))
    .reduce<StockUpload | undefined>((last, one) => (last && last.time >= one.time ? last : one), undefined);
}
