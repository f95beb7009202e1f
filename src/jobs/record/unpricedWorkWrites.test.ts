/*
 * Checks that ending a visit without a price gathers the complaint, the kinds of work and the note
 * into one `aciklama`.
 */
import { expect, test } from 'vitest';
import { repositoryFor } from '#/data/repositoryFor.test.support';
import { unpricedWorkWrites } from '#/jobs/record/unpricedWorkWrites';
import { momentAt } from '#/kit/text/calendar';
import { appointment } from '#/model/appointment';
import { job } from '#/model/job';
import { now, owner, stored } from '#/model/samples.test.support';

test('who writes the price later reads all that was typed, each part once', () => {
  const wednesday = momentAt(2026, 12, 23, 15);
  const visit = appointment.read('r', { aciklama: 'Ateşlemiyor, 3. kat, 0,5 bar' }, now);
  const done = job.read(
    'i',
    {
      ariza: 'Ateşlemiyor, 3. kat, 0,5 bar\nSu akıtıyor',
      islemler: ['Arıza', 'Su akıtıyor'],
      not: 'Tank değişti ',
      tarih: stored(wednesday),
    },
    now,
  );
  const repository = repositoryFor(owner);
  const writes = unpricedWorkWrites(visit, done, { repository, newId: () => '', now });
  // The complaint repeats the visit's words, and 'Su akıtıyor' is both complaint and work: each
  // part stays where it first stood. The comma in '0,5' doesn't split, and the note loses its
  // trailing space.
  const aciklama = 'Ateşlemiyor, 3. kat, 0,5 bar, Su akıtıyor, Arıza, Tank değişti';
  // `baslama` is the job's own date, not the moment of saving.
  const course = { durum: 'tamam', kontrol: 'bekliyor', baslama: wednesday, yapan: repository.actorName };
  expect(writes).toEqual([{ path: 'users/patron/randevular/r', update: { ...course, aciklama } }]);
});
