import type { DataRepository } from '#/data/repository';
import { formatLira } from '#/kit/text/money';
import { cashDeskOpeningToMap, cashMovementToMap } from '#/model/cashMovement';
import type { Write } from '#/model/writes';

/** What should lie in the desk, reckoned from its last count. */
export interface ReckonedDesk {
  expected: number;
  lastCount: Date;
}

/** From now on the desk is reckoned from this amount. */
export const openingWrite = (repository: DataRepository, tutar: number, now: Date) => ({
  path: repository.path('kasaTanimlari', 'acilis'),
  set: cashDeskOpeningToMap({ tutar, tarih: now }),
});

export function countComparisonText(expected: number, counted: number): string {
  if (counted === expected) return 'Tutuyor';
  return `${formatLira(Math.abs(counted - expected))} ${counted < expected ? 'eksik' : 'fazla'}`;
}

/**
 * The counted money replaces the opening, and stands beside what should have lain there: an opening that doesn't tell
 * is taken from the owner alone. What it differs by is an entry of its own, dated a second earlier: it stands in the
 * books, but no longer changes what lies in the desk. Two who count at the same time miss the same money: its id lets
 * only one of them book it.
 */
export function cashCountWrites(
  repository: DataRepository,
  { expected, lastCount }: ReckonedDesk,
  counted: number,
  now: Date,
): Write[] {
  const { path, set } = openingWrite(repository, counted, now);
  const opening = { path, set: { ...set, beklenen: expected } };
  if (counted === expected) return [opening];
  const difference = cashMovementToMap({
    gider: counted < expected,
    tutar: Math.abs(counted - expected),
    kategori: 'Kasa sayım farkı',
    aciklama: `Sayım: hesapta ${formatLira(expected)}, sayılan ${formatLira(counted)}`,
    tarih: new Date(now.getTime() - 1000),
    kaynak: 'sayim',
    kaynakId: '',
  });
  return [{ path: repository.path('kasa', `sayim_${lastCount.getTime()}`), set: difference }, opening];
}
