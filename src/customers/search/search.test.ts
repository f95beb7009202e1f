/*
 * Runs the search, and the previews built from its results, over one small stock of records made
 * by the models' own `read`. A test that needs other data spreads `searched` and replaces a list,
 * so the stock itself stays the same for all. The record objects are shared too, and with them the
 * search texts that an earlier query has folded; one test relies on this.
 */
import { expect, test } from 'vitest';
import { buildRecordPreview } from '#/customers/search/buildRecordPreview';
import { globalSearchResults, type Searched } from '#/customers/search/globalSearchResults';
import { momentAt } from '#/kit/text/calendar';
import { appointment } from '#/model/appointment';
import { customer } from '#/model/customer';
import { device } from '#/model/device';
import { quote } from '#/model/quote';
import { computeUserRights } from '#/model/rights';
import { now, owner, stored } from '#/model/samples.test.support';
import { type UserRecord, user } from '#/model/user';
import type { Fields } from '#/model/writes';

const person = (id: string, fields: Fields) => customer.read(id, fields, now);

/**
 * Six lines at 100 and a labour of 500 make the 1.100 ₺ of the preview; six is also two more than
 * it lists.
 */
const lines = Array.from({ length: 6 }, (_, n) => ({ ad: `Vana ${n + 1}`, miktar: 1, birimFiyat: 100 }));
/**
 * m2 has changed after m1, so an empty query puts her first.
 */
const listed = [
  person('m1', { ad: 'ŞÜKRÜ IŞIK', tel: '0532 111 22 33', guncelleme: stored(momentAt(2026, 12, 1)) }),
  person('m2', {
    ad: 'Ece Demir',
    adres: 'Moda',
    not: 'Diğer tel: 533 765 43 21',
    guncelleme: stored(momentAt(2026, 12, 20)),
  }),
];
/**
 * m3 and m4 are left out of `listed`, so they turn up when typed for and not with an empty query.
 * r2 is cancelled, and `kombi` must give r1 alone.
 */
const searched: Searched = {
  listed,
  customers: [
    ...listed,
    person('m3', { ad: 'Eski Kiracı', arsiv: true }),
    person('m4', { ad: 'Zeki Aday', aday: true }),
  ],
  devices: [device.read('c1', { musteriId: 'm1', marka: 'Baymak', seriNo: 'BX-4471', bakimAy: 12 }, now)],
  appointments: [
    appointment.read('r1', { musteriAd: 'Ece Demir', aciklama: 'Kombi bakımı', durum: 'bekliyor' }, now),
    appointment.read('r2', { musteriAd: 'Ece Demir', aciklama: 'Kombi değişimi', durum: 'iptal' }, now),
  ],
  quotes: [
    quote.read(
      't1',
      {
        no: 12,
        musteriId: 'm2',
        musteriAd: 'Ece Demir',
        malzemeler: lines,
        iscilik: 500,
        durum: 'gonderildi',
      },
      now,
    ),
  ],
  business: user.read('patron', { isletme: true, ekip: { h: { departmanlar: ['usta'] } } }, now),
};
const found = (query: string) =>
  globalSearchResults(query, searched, now).map(({ kind, record }) => `${kind} ${record.id}`);

test('one query finds all kinds, the Turkish way, by name, place, number and phone', () => {
  // `sukru isik` brings the device too, which is found through its owner's name.
  const expected: [string, string[]][] = [
    ['', ['musteri m2', 'musteri m1']],
    ['sukru isik', ['musteri m1', 'cihaz c1']],
    ['moda ece', ['musteri m2']],
    ['ECE', ['musteri m2', 'is r1', 'teklif t1']],
    ['2233', ['musteri m1']],
    ['05337654321', ['musteri m2']],
    ['4471', ['cihaz c1']],
    ['kiracı', ['musteri m3']],
    ['zeki', ['musteri m4']],
    ['kombi', ['is r1']],
    ['T-0012', ['teklif t1']],
    ['t12', ['teklif t1']],
    // A phone ends so, and a serial number.
    ['t 2233', []],
    ['T-4471', []],
    ['yok böyle', []],
  ];
  expect(expected.map(([query]) => [query, found(query)])).toEqual(expected);
});

test('an old offer is found by its number among newer ones that have its digits too', () => {
  // The six newer ones stand first and would fill the limit of 6 by themselves; 411 is the seventh
  // and the oldest, from 14 December.
  const numbers = [4110, 4111, 4112, 4113, 4114, 4115, 411];
  const quotes = numbers.map((no, index) => ({
    ...quote.read(`t${no}`, { no }, now),
    tarih: momentAt(2026, 12, 20 - index),
  }));
  const results = globalSearchResults('411', { ...searched, quotes }, now);
  expect(results).toHaveLength(6);
  expect(results.at(-1)?.record.id).toBe('t411');
});

test("a customer's new name finds his devices too", () => {
  const renamed = { ...searched, customers: [person('m1', { ad: 'Ali Işık' })] };
  // This folds the device with the old name; `renamed` holds the same device object, so its kept
  // texts have to be replaced.
  expect(found('şükrü')).toContain('cihaz c1');
  expect(globalSearchResults('şükrü', renamed, now)).toEqual([]);
  // The customer and his device.
  expect(globalSearchResults('ali', renamed, now)).toHaveLength(2);
});

/**
 * Only the rights differ from viewer to viewer; the records stay the same, so a missing row or
 * fact comes from them.
 */
const sourcesOf = (viewer: UserRecord) => ({
  ...searched,
  receivableJobs: [],
  rights: computeUserRights(viewer, owner),
});

test('the preview of a customer tells who comes and how far he is, and counts only what its reader is given whole', () => {
  const visit = (id: string, day: number, fields: Fields) => ({
    ...appointment.read(id, { musteriId: 'm1', aciklama: 'Bakım', ...fields }, now),
    zaman: momentAt(2026, 12, day, 9),
  });
  // `held` has the kind `gorusme` and stays out of both the rows and the count of 2 open jobs,
  // though it has begun.
  const appointments = [
    visit('held', 10, { tur: 'gorusme', durum: 'basladi' }),
    visit('late', 29, { atananUid: 'h', atananAd: 'Hasan Çelik' }),
    visit('now', 30, { atananUid: 'h', atananAd: 'Hasan Çelik', durum: 'yolda' }),
  ];
  const preview = (...departmanlar: string[]) => {
    const viewer = user.read('c', { rol: 'calisan', departmanlar }, now);
    const [result] = globalSearchResults('şükrü', searched, now);
    return buildRecordPreview(result!, { ...sourcesOf(viewer), appointments }, now);
  };
  expect(preview('ofis').sections[0]!.rows).toEqual([
    { text: '29 Aralık 09:00', detail: 'Bakım · Hasan Çelik · Başlanmadı' },
    { text: '30 Aralık 09:00', detail: 'Bakım · Hasan Çelik · Yolda' },
  ]);
  const facts = (duty: string) => preview(duty).facts.map(({ value, label }) => `${value} ${label}`);
  expect(facts('ofis')).toEqual(['1 Cihaz', '2 Açık iş']);
  expect(facts('muhasebe')).toEqual(['— Alacak']);
  // Better no fact than a count over a part of the records.
  expect(facts('satis')).toEqual([]);
});

test('a job that was left open yesterday says so in its row and beside the list', () => {
  // Begun the day before `now` and still open; neither customer nor technician has a name, so the
  // subtitle is only time and mark.
  const left = {
    ...appointment.read('r', { aciklama: 'Bakım', atananUid: 'h', durum: 'basladi' }, now),
    zaman: momentAt(2026, 12, 29, 9),
  };
  const [job] = globalSearchResults('bakım', { ...searched, appointments: [left] }, now);
  expect(job?.subtitle).toBe('29 Aralık 09:00 · İşte kaldı');
  expect(buildRecordPreview(job!, sourcesOf(owner), now).status?.text).toBe('İşte kaldı');
});

test.each([
  ['a team', { isletme: true }, ['Tutar', 'Onay', 'Kalan']],
  ['a sales representative', { rol: 'temsilci' }, ['Tutar', 'Kalan']],
  ['who works alone: his money is on the job', {}, ['Tutar']],
])('the preview of a quote, for %s', (_, profile, labels) => {
  // The same quote each time: only the business that the preview is told of changes.
  const sources = { ...sourcesOf(owner), business: user.read('patron', profile, now) };
  const { facts } = buildRecordPreview(globalSearchResults('T-0012', searched, now)[0]!, sources, now);
  expect(facts.map(({ label }) => label)).toEqual(labels);
});

test('the preview of a long quote shows four lines and counts the others', () => {
  const result = globalSearchResults('T-0012', searched, now)[0]!;
  const { facts, sections } = buildRecordPreview(result, sourcesOf(owner), now);
  expect(facts.map(({ value }) => value.replace('\u00a0', ' '))).toEqual(['1.100 ₺', '—', '—']);
  // Four of the six lines are shown, 6 - 4 = 2 are counted, and labour keeps a row of its own
  // after them.
  expect(sections[0]?.rows.map(({ text }) => text)).toEqual([
    'Vana 1',
    'Vana 2',
    'Vana 3',
    'Vana 4',
    '2 kalem daha',
    'İşçilik',
  ]);
});
