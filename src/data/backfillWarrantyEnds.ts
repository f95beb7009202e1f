import { countOf, type FieldFilter, readList } from '#/data/query';
import type { DataRepository } from '#/data/repository';
import { store } from '#/data/store';
import { commitWrites } from '#/data/writeBatch';
import { job, warrantyEndDate } from '#/model/job';
import { readPreference, writePreference } from '#/platform/preferences';

/**
 * Older jobs know the months of their warranty but not its last day, by which the ending ones are found. Once a
 * business and phone; broken off, it begins again with the next session.
 */
export async function backfillWarrantyEndsOnce(repository: DataRepository): Promise<void> {
  const doneKey = `garantiBitisTamam_${repository.businessId}`;
  if (await readPreference(doneKey, false)) return;
  if (await hasJobWithoutEnd(repository)) await backfillWarrantyEnds(repository);
  await writePreference(doneKey, true);
}

const withWarranty: FieldFilter = ['garantiAy', '>', 0];

/** Counted by the server: a phone would need many seconds to load years of jobs, and nearly all have their end. */
async function hasJobWithoutEnd(repository: DataRepository): Promise<boolean> {
  const path = repository.path('isler');
  const [promised, ending] = await Promise.all([
    countOf({ path, filters: [withWarranty] }),
    countOf({ path, filters: [['garantiBitis', '>', new Date(0)]] }),
  ]);
  return ending < promised;
}

async function backfillWarrantyEnds(repository: DataRepository): Promise<void> {
  const jobs = await readList(
    { path: repository.path('isler'), filters: [withWarranty] },
    (id, fields, now) => ({ one: job.read(id, fields, now), hasEnd: 'garantiBitis' in fields }),
    'server',
  );
  const writes = jobs
    .filter(({ one, hasEnd }) => !hasEnd && !one.iptal)
    .map(({ one }) => ({
      path: repository.path('isler', one.id),
      update: { garantiBitis: warrantyEndDate(one) },
    }));
  for (let start = 0; start < writes.length; start += 400) {
    await commitWrites(store, writes.slice(start, start + 400));
  }
}
