import type { DataRepository } from '#/data/repository';
import type { LineItem } from '#/model/lineItem';
import { leastQuantity } from '#/model/materialLine';
import { plus, serverTime, type Write } from '#/model/writes';

interface JobLines {
  jobId: string;
  /** Empty for a new job. */
  before: readonly LineItem[];
  /** Empty when the job is deleted. */
  after: readonly LineItem[];
}

/**
 * What a job has used leaves the stock, what it no longer uses comes back. In a team the technician's vehicle and the
 * depot's lists move the goods; a job that moved them too would count them twice.
 */
export function jobStockWrites(repository: DataRepository, { jobId, before, after }: JobLines): Write[] {
  if (repository.isBusinessAccount) return [];
  const [old, used] = [stockQuantitiesById(before), stockQuantitiesById(after)];
  return [...new Set([...old.keys(), ...used.keys()])].flatMap((cardId) => {
    const more = (used.get(cardId) ?? 0) - (old.get(cardId) ?? 0);
    if (Math.abs(more) < leastQuantity) return [];
    const sonHareket = {
      tur: more > 0 ? 'sarf' : 'iade',
      kaynak: jobId,
      aciklama: '',
      yapan: repository.actorName,
      an: serverTime,
    };
    return [{ path: repository.path('stok', cardId), update: { miktar: plus(-more), sonHareket } }];
  });
}

export function stockQuantitiesById(
  lines: readonly Pick<LineItem, 'stokId' | 'miktar'>[],
): Map<string, number> {
  const sums = new Map<string, number>();
  for (const { stokId, miktar } of lines) {
    if (stokId) sums.set(stokId, (sums.get(stokId) ?? 0) + miktar);
  }
  return sums;
}
