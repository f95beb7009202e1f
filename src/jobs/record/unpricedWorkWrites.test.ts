import { expect, test } from 'vitest';
import { repositoryFor } from '#/data/repositoryFor.test.support';
import { unpricedWorkWrites } from '#/jobs/record/unpricedWorkWrites';
import { appointment } from '#/model/appointment';
import { job } from '#/model/job';
import { now, owner } from '#/model/samples.test.support';

test('who writes the price later reads all that was typed, each part once', () => {
  const visit = appointment.read('r', { aciklama: 'Ateşlemiyor, 3. kat, 0,5 bar' }, now);
  const done = job.read(
    'i',
    {
      ariza: 'Ateşlemiyor, 3. kat, 0,5 bar\nSu akıtıyor',
      islemler: ['Arıza', 'Su akıtıyor'],
      not: 'Tank değişti ',
    },
    now,
  );
  const writes = unpricedWorkWrites(visit, done, { repository: repositoryFor(owner), newId: () => '', now });
  const aciklama = 'Ateşlemiyor, 3. kat, 0,5 bar, Su akıtıyor, Arıza, Tank değişti';
  expect(writes).toEqual([
    { path: 'users/patron/randevular/r', update: { durum: 'tamam', kontrol: 'bekliyor', aciklama } },
  ]);
});
