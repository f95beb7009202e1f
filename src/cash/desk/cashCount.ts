import type { CashBook } from '#/data/cashQueries';
import type { DataRepository } from '#/data/repository';
import { formatLira } from '#/kit/text/money';
import {
  type CashDeskOpeningRecord,
  cashDeskOpeningToMap,
  cashMovementToMap,
  expectedCashInHand,
  latestEntries,
  startOfDeskBook,
} from '#/model/cashMovement';
import { serverTime, type Write } from '#/model/writes';

/** What should lie in the desk, reckoned from its last count. */
export const reckonDesk = (
  opening: CashDeskOpeningRecord,
  { collections, movements }: Pick<CashBook, 'collections' | 'movements'>,
  now: Date,
) => ({
  expected: expectedCashInHand(opening, collections, movements, now),
  lastCount: opening.tarih,
  /** From when on its entries are known, and the ids of the latest. */
  since: startOfDeskBook(opening),
  latest: latestEntries([...collections, ...movements], now),
});
export type ReckonedDesk = ReturnType<typeof reckonDesk>;

/** Who has always worked alone has put in all that lies there. */
export const hasHadColleagues = ({ isEmployee, business }: DataRepository) =>
  isEmployee || Object.keys(business.ekip).length > 0;

/**
 * From now on the desk is reckoned from this amount. What colleagues put in and take out follows other clocks than this
 * computer's, which may be an hour off: the server's counts then. Without a connection that would be the moment at
 * which the count arrives.
 */
export function openingWrite(
  repository: DataRepository,
  tutar: number,
  { now, isOnLine }: { now: Date; isOnLine: boolean },
) {
  const byServer = isOnLine && hasHadColleagues(repository) && { tarih: serverTime };
  return {
    path: repository.path('kasaTanimlari', 'acilis'),
    set: { ...cashDeskOpeningToMap({ tutar, tarih: now }), ...byServer },
  };
}

export function countComparisonText(expected: number, counted: number): string {
  if (counted === expected) return 'Tutuyor';
  return `${formatLira(Math.abs(counted - expected))} ${counted < expected ? 'eksik' : 'fazla'}`;
}

/**
 * The counted money replaces the opening, and stands beside what should have lain there: an opening that doesn't tell
 * is taken from the owner alone. What it differs by is an entry of its own: it stands in the books, but no longer
 * changes what lies in the desk. Two who count at the same time miss the same money: its id lets only one of them book
 * it.
 */
export function cashCountWrites(
  repository: DataRepository,
  { expected, lastCount, since, latest }: ReckonedDesk,
  counted: number,
  now: Date,
): Write[] {
  const held = { telefonAni: now > since ? now : since, sayilanlar: latest, beklenen: expected };
  const opening = {
    path: repository.path('kasaTanimlari', 'acilis'),
    // Entries are dated by the phone that wrote them, cancellations by the server: a count is told from both.
    set: { ...cashDeskOpeningToMap({ tutar: counted, tarih: now, ...held }), tarih: serverTime },
  };
  if (counted === expected) return [opening];
  const difference = cashMovementToMap({
    gider: counted < expected,
    tutar: Math.abs(counted - expected),
    kategori: 'Kasa sayım farkı',
    aciklama: `Sayım: hesapta ${formatLira(expected)}, sayılan ${formatLira(counted)}`,
    // Older phones leave it out of the desk because it is dated before the count.
    tarih: new Date(now.getTime() - 1000),
    kaynak: 'sayim',
    kaynakId: '',
  });
  return [{ path: repository.path('kasa', `sayim_${lastCount.getTime()}`), set: difference }, opening];
}
