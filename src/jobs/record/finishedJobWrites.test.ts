/*
 * Pins down the batch that `finishedJobWrites` returns for a job that is new or saved again, alone
 * or in a team. The tests build a job with `aJob`, send it through `written` and look at the
 * result by path, so a document too many shows up as well as a wrong amount. With `alone` the job
 * moves the stock itself; `owner` is a team, where costs are blanked and the goods move with the
 * depot's lists.
 */
import { expect, test } from 'vitest';
import { repositoryFor } from '#/data/repositoryFor.test.support';
import { type FinishedJob, finishedJobWrites } from '#/jobs/record/finishedJobWrites';
import { appointment } from '#/model/appointment';
import { type JobRecord, job } from '#/model/job';
import { alone, now, owner } from '#/model/samples.test.support';
import { user } from '#/model/user';
import { type Fields, plus, removed, serverTime, union } from '#/model/writes';

const day = (date: string) => ({ toDate: () => new Date(`${date}T09:00:00Z`) });
const helper = user.read('ada', { rol: 'calisan', calisanAdi: 'Ada Tan' }, now);
const accountant = user.read('hulya', { rol: 'calisan', departmanlar: ['muhasebe'] }, now);

/**
 * A piece sells at 250 and costs 100. With `stokId` set to null a line still counts in the price
 * but moves no stock.
 */
const filter = (miktar: number, fields: Fields = {}) => ({
  ad: 'Filtre',
  miktar,
  birim: 'adet',
  birimFiyat: 250,
  birimMaliyet: 100,
  stokId: 'filtre',
  ...fields,
});
const aJob = (fields: Fields = {}): JobRecord =>
  job.read('i', { musteriId: 'ece', tarih: day('2026-12-29'), iscilik: 1500, ...fields }, now);

/** What is written, by its path. */
function written(finished: Omit<FinishedJob, 'customerName'>, business = alone, person = business) {
  // A write has its path and one of set, update or merge. Taking the first value drops which one
  // it was, so these tests don't tell an update from a merge, and of two writes to one path just
  // the later would be seen.
  const repository = repositoryFor(person, business);
  const writing = { repository, newId: () => 'yeni', now };
  const writes = finishedJobWrites({ customerName: 'Ece Öz', ...finished }, writing);
  return Object.fromEntries(
    writes.map(({ path, ...fields }) => [path.replace('users/patron/', ''), Object.values(fields)[0]]),
  );
}
const cash = (amount: number) => ({ amount, method: 'Nakit' as const });

// The goods come to 3.5 × 250 = 875, with 1500 of labour to 2375; 1000 paid leaves 1375. Both
// lines are of one stock card, so it falls once, by 3.5. The job names nobody in `yapan`, so the
// helper who saves it is filled in.
test('work, money, goods, visit and customer change together', () => {
  const photo = { id: 'f', yol: 'a.jpg', tur: 'sonra', tarih: day('2026-12-29') };
  const done = aJob({ malzemeler: [filter(2), filter(1.5)], randevuId: 'r', fotolar: [photo] });
  expect(written({ job: done, payment: cash(1000) }, alone, helper)).toEqual({
    'isler/i': expect.objectContaining({
      ucret: 2375,
      malzemeMaliyeti: 350,
      odenen: 1000,
      kalan: 1375,
      yapan: 'Ada Tan',
      fotolar: [{ ...photo, tarih: new Date('2026-12-29T09:00:00Z') }],
    }),
    'tahsilatlar/yeni': {
      isId: 'i',
      musteriId: 'ece',
      musteriAd: 'Ece Öz',
      tutar: 1000,
      yontem: 'Nakit',
      tarih: now,
      alan: 'Ada Tan',
    },
    'stok/filtre': {
      miktar: plus(-3.5),
      sonHareket: { tur: 'sarf', kaynak: 'i', aciklama: '', yapan: 'Ada Tan', an: serverTime },
    },
    'randevular/r': { durum: 'tamam', isId: 'i' },
    'musteriler/ece': { guncelleme: now, sonIs: new Date('2026-12-29T09:00:00Z') },
  });
});

test('a job saved again moves only what is different', () => {
  const before = aJob({
    malzemeler: [filter(3), filter(1, { stokId: 'conta' }), filter(9, { stokId: null })],
    odenen: 500,
    ariza: 'Su akıtıyor',
    randevuId: 'r',
    garantiAy: 12,
  });
  // Only the second line stays. The price falls from 13 × 250 + 1500 = 4750 to 1750, so by 3000,
  // and 1750 less the 500 paid before leaves 1250.
  const after = { ...before, malzemeler: [before.malzemeler[1]!], ariza: '', garantiAy: 24 };
  const writes = written({ job: after, before });
  // The visit is ended by a new job only, so it isn't written again. The quantity of `conta` is
  // the same as before, and the line without a stock card is skipped.
  expect(Object.keys(writes)).toEqual(['isler/i', 'stok/filtre', 'musteriler/ece']);
  expect(writes['isler/i']).toEqual({
    malzemeler: [filter(1, { stokId: 'conta' })],
    ucret: plus(-3000),
    malzemeMaliyeti: 100,
    kalan: 1250,
    ariza: removed,
    tarih: before.tarih,
    garantiAy: 24,
    garantiBitis: new Date('2028-12-29T09:00:00Z'),
    garantiHatirlatildi: false,
  });
  expect(writes['stok/filtre']).toMatchObject({ miktar: plus(3), sonHareket: { tur: 'iade' } });
  expect(writes['musteriler/ece']).toEqual({ guncelleme: now });
  const noted = { ...before, not: 'Anahtar kapıcıda' };
  // In a team both sides lose their costs before they are compared, so a new note doesn't bring
  // the goods along.
  for (const business of [alone, owner]) {
    expect(written({ job: noted, before }, business)['isler/i']).toEqual({ not: 'Anahtar kapıcıda' });
  }
  // 4750 − 500 − 200 = 4050. The paid sum is written as an addition, so it doesn't overwrite a
  // payment that came in meanwhile.
  expect(written({ job: before, before, payment: cash(200) })['isler/i']).toEqual({
    odenen: plus(200),
    kalan: 4050,
  });
});

test('who only adds goods leaves alone what a colleague adds in a cellar', () => {
  const [old, valve, cable] = [filter(1), filter(1, { ad: 'Vana' }), filter(4, { ad: 'Kablo' })];
  const free = (line: Fields) => ({ ...line, birimMaliyet: 0 });
  // A union is expected only where the stored lines and the distinct new ones together give
  // exactly the edited list, in whatever order. For `[old, valve, valve]` the distinct new lines
  // are one valve, so two lines stand against three and the whole list is written.
  const cases: [why: string, before: Fields[], after: Fields[], written: unknown, business?: typeof owner][] =
    [
      ['two more', [old], [old, valve, cable], union(valve, cable)],
      ['one more, while a colleague’s came', [old, valve], [old, cable, valve], union(cable)],
      ['one that is there already', [old, valve], [old, valve, old], [old, valve, old]],
      ['two of a kind', [old], [old, valve, valve], [old, valve, valve]],
      ['one more, and one taken off', [old, valve], [old, cable], [old, cable]],
      ['one more, and another cost', [free(old)], [old, cable], [old, cable]],
      // What is stored for a team has no cost; the form knows it.
      ['one more, and one looked at', [free(old)], [old, cable], union(free(cable)), owner],
      ['one that is there already, in a team', [free(old)], [free(old), old], [free(old), free(old)], owner],
    ];
  for (const [why, before, after, malzemeler, business] of cases) {
    const [job, stored] = [after, before].map((lines) => aJob({ malzemeler: lines })) as [
      JobRecord,
      JobRecord,
    ];
    expect(written({ job, before: stored }, business)['isler/i'], why).toMatchObject({ malzemeler });
  }
});

test('in a team the goods move with the depot’s lists, and their cost is nobody’s business', () => {
  const done = aJob({ malzemeler: [filter(2)], randevuId: 'r' });
  const writes = written({ job: done }, owner);
  expect(Object.keys(writes)).toEqual(['isler/i', 'randevular/r', 'musteriler/ece']);
  expect(writes['isler/i']).toMatchObject({
    malzemeler: [filter(2, { birimMaliyet: 0 })],
    malzemeMaliyeti: removed,
  });
  // The accountant doesn't count as an office member, so the customer's record stays out of the
  // batch.
  expect(written({ job: done }, owner, accountant)).not.toHaveProperty('musteriler/ece');
});

test('what the office took for a visit of its own is asked of the depot, less what the visit’s list brings', () => {
  const lines = [
    filter(2),
    filter(1.5),
    filter(1, { ad: 'Conta', stokId: 'conta' }),
    filter(9, { stokId: null }),
  ];
  const listed = (fields: Fields) => {
    const selfDoneVisit = appointment.read('r', { musteriAd: 'Ece Öz', aciklama: 'Arıza', ...fields }, now);
    return written({ job: aJob({ malzemeler: lines, randevuId: 'r' }), selfDoneVisit }, owner)[
      'malzemeTalepleri/liste_r'
    ];
  };
  const conta = { ad: 'Conta', miktar: 1, birim: 'adet', stokId: 'conta' };
  const kalemler = [{ ad: 'Filtre', miktar: 3.5, birim: 'adet', stokId: 'filtre' }, conta];
  expect(listed({})).toMatchObject({ tur: 'liste', durum: 'bekliyor', randevuId: 'r', adet: 2, kalemler });
  const malzemeListesi = [filter(4)];
  // The planned 4 cover the 2 + 1.5 that were used, so no filter is asked for; `conta` was not
  // planned and stays with its 1.
  expect(listed({ malzemeListesi, malzemeTalepId: 't' })).toMatchObject({ adet: 1, kalemler: [conta] });
  // A technician who fell ill has that in his vehicle.
  expect(listed({ malzemeListesi, malzemeTalepId: 't', malzemeAlan: 'Hasan' })).toMatchObject({ kalemler });
});

// What is left doesn't fall below zero: 1500 − 1600 gives 0. An amount of 0 writes no collection.
test.each<[string, Fields, number, number]>([
  ['nothing', {}, 0, 1500],
  ['more than it costs', {}, 1600, 0],
  ['a job for free', { iscilik: 0 }, 0, 0],
])('paid: %s', (_, fields, amount, kalan) => {
  const writes = written({ job: aJob(fields), payment: cash(amount) });
  expect(writes['isler/i']).toMatchObject({ odenen: amount, kalan });
  expect('tahsilatlar/yeni' in writes).toBe(amount > 0);
});

// The job is of 29 December, so it is the last one after the 20th but not after the 30th. A `cari`
// job doesn't count, even with no other job known.
test.each<[string, Fields, string | null, boolean]>([
  ['later work', {}, '2026-12-20', true],
  ['work that is written late', {}, '2026-12-30', false],
  ['a debt', { cari: true }, null, false],
])('%s is the last job or not', (_, fields, lastJob, isLast) => {
  const done = { job: aJob(fields), lastJob: lastJob ? new Date(lastJob) : null };
  expect('sonIs' in (written(done)['musteriler/ece'] as Fields)).toBe(isLast);
});

// A name on the job itself keeps the customer's record out of the batch, whether the job is saved
// again or new.
test('who was deleted as a customer doesn’t hold up his job', () => {
  const before = aJob({ musteriAd: 'Ece Öz' });
  expect(Object.keys(written({ job: before, before }))).toEqual(['isler/i']);
  // Nothing else knows his name.
  expect(written({ job: before })).toEqual({ 'isler/i': expect.objectContaining({ musteriAd: 'Ece Öz' }) });
});
