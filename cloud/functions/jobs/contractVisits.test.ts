import { describe, expect, test, vi } from 'vitest';
import { addDays, addMonths, atTime, startOfDay } from '#/kit/text/calendar';
import { formatDate } from '#/kit/text/dates';
import { contract } from '#/model/contract';
import { isStoredDate } from '#/model/record';
import type { Fields } from '#/model/writes';
import { contractVisits, followContract, planContract } from '#cloud/functions/jobs/contractVisits';
import { buildBusiness } from '#cloud/local/demo/buildBusiness';
import { openTestCloud } from '#cloud/local/functions/testCloud';

const at = (text: string) => new Date(`${text}:00+03:00`);
const now = at('2026-02-10T04:00');
const shown = (date: unknown) => {
  const moment = date && isStoredDate(date) ? date.toDate() : date;
  return moment instanceof Date ? formatDate(moment, 'y-MM-dd HH:mm') : moment;
};

describe('what a contract asks for', () => {
  const plan = (fields: Fields) => {
    const stored = Object.fromEntries(
      Object.entries(fields).map(([key, value]) => [
        key,
        value instanceof Date ? { toDate: () => value } : value,
      ]),
    );
    const { visit, changes } = planContract(contract.read('s1', { periyotAy: 1, ...stored }, now), now);
    return [shown(visit), ...Object.entries(changes).map(([key, value]) => `${key} ${shown(value)}`)];
  };
  const midnight = (day: string) => at(`${day}T00:00`);

  test.each<[string, Fields, unknown[]]>([
    ['too far ahead', { sonrakiZiyaret: midnight('2026-02-18') }, [undefined]],
    [
      'a week ahead',
      { sonrakiZiyaret: midnight('2026-02-17') },
      ['2026-02-17 09:00', 'sonrakiZiyaret 2026-03-17 00:00'],
    ],
    [
      'with an hour',
      { sonrakiZiyaret: at('2026-02-12T14:30') },
      ['2026-02-12 14:30', 'sonrakiZiyaret 2026-03-12 14:30'],
    ],
    [
      'missed, and due again within days: one visit for both',
      { sonrakiZiyaret: midnight('2026-01-13') },
      ['2026-02-10 09:00', 'sonrakiZiyaret 2026-03-13 00:00'],
    ],
    [
      'missed for months: one visit, today',
      { sonrakiZiyaret: midnight('2025-10-31') },
      ['2026-02-10 09:00', 'sonrakiZiyaret 2026-02-28 00:00'],
    ],
    ['ended by the user', { durum: 'iptal', sonrakiZiyaret: now }, [undefined]],
    [
      'at its end, not renewed',
      { bitis: midnight('2026-02-09'), sonrakiZiyaret: midnight('2026-02-08') },
      [undefined, 'durum bitti'],
    ],
    ['on its last day', { bitis: midnight('2026-02-10') }, [undefined]],
    [
      'next visit after the end',
      { bitis: midnight('2026-02-11'), sonrakiZiyaret: midnight('2026-02-12') },
      [undefined],
    ],
    [
      'long before its end',
      { bitis: midnight('2026-12-31'), sonrakiZiyaret: midnight('2026-02-12') },
      ['2026-02-12 09:00', 'sonrakiZiyaret 2026-03-12 00:00'],
    ],
    [
      'renewed by itself',
      { bitis: midnight('2026-02-09'), yenileme: 'otomatik', sonrakiZiyaret: midnight('2026-02-12') },
      ['2026-02-12 09:00', 'bitis 2027-02-09 00:00', 'sonrakiZiyaret 2026-03-12 00:00'],
    ],
  ])('%s', (_, fields, expected) => {
    expect(plan(fields)).toEqual(expected);
  });
});

test('visits stand in the calendar once, however often the night’s work runs', async () => {
  const soon = addDays(new Date(), 2);
  const asking = (...questions: string[]) => ({
    maddeler: questions.map((baslik) => ({ baslik, tur: 'onay', zorunlu: true })),
  });
  const cloud = await openTestCloud(
    buildBusiness({
      owner: 'patron',
      documents: {
        'musteriler/m1': { ad: 'Ayşe Işık', tel: '0555', adres: 'Moda Cad. 5' },
        'cihazlar/c1': { marka: 'Vaillant', tur: 'Kombi' },
        'cihazlar/c2': { marka: 'Arçelik', tur: 'Klima', konum: 'Oda 101' },
        'kontrolListeleri/k1': asking('Basınç', 'Baca'),
        'sozlesmeler/s1': {
          ad: 'Kombi bakımı',
          kontrolListesi: { id: 'k1', ...asking('Basınç') },
          musteriId: 'm1',
          cihazIdler: ['c1'],
          durum: 'aktif',
          periyotAy: 6,
          sonrakiZiyaret: soon,
        },
      },
    }),
    { triggers: [followContract] },
  );
  for (let night = 0; night < 3; night++) await contractVisits.run(cloud.cloudAt(cloud.now));
  expect(cloud.stored(`users/patron/randevular/soz_s1_${formatDate(soon, 'yMMdd')}`)).toMatchObject({
    musteriAd: 'Ayşe Işık',
    musteriAdres: 'Moda Cad. 5',
    cihazId: 'c1',
    cihazBaslik: 'Vaillant kombi',
    aciklama: 'Kombi bakımı',
    kontrolListesi: { id: 'k1', ...asking('Basınç', 'Baca') },
    tur: 'is',
    durum: 'bekliyor',
    atananUid: null,
    sure: 60,
  });
  expect(cloud.documentsIn('users/patron/randevular')).toHaveLength(1);

  const deleted = { id: 'k0', ...asking('Filtre') };
  const cihazIdler = ['c2', 'silinen', 'c1'];
  const saved = { durum: 'aktif', sonrakiZiyaret: soon, periyotAy: 12, kontrolListesi: deleted, cihazIdler };
  await cloud.write('patron', { path: 'users/patron/sozlesmeler/s2', set: saved });
  const visits = cloud.documentsIn('users/patron/randevular');
  expect(visits).toContainEqual(
    expect.objectContaining({
      kontrolListesi: expect.objectContaining(deleted),
      cihazId: null,
      cihazBaslik: '',
      kesifNotu: 'Sözleşmedeki cihazlar: Arçelik klima · Oda 101, Vaillant kombi',
    }),
  );
  expect(visits).toHaveLength(2);
  expect(await cloud.repeatEvents()).toEqual([]);
});

test.each([
  ['who goes next reads the note that was shown to the technician', 'Anahtar kapıcıda', 'Anahtar 3 numarada'],
  ['what nobody has shown goes to nobody', '', undefined],
])('%s', async (_, shownBefore, expected) => {
  const soon = startOfDay(addDays(new Date(), 2));
  const visit = (contractId: string, months: number, musteriNot: string) => {
    const zaman = atTime(addMonths(soon, months), 9);
    const path = `randevular/soz_${contractId}_${formatDate(zaman, 'yMMdd')}`;
    return { [path]: { musteriId: 'm1', durum: 'tamam', zaman, ...(musteriNot && { musteriNot }) } };
  };
  const documents = {
    'musteriler/m1': { ad: 'Petek Apt.', not: 'Anahtar 3 numarada' },
    'sozlesmeler/s1': { musteriId: 'm1', durum: 'aktif', periyotAy: 1, sonrakiZiyaret: soon },
    ...visit('s1', -2, shownBefore ? '' : 'Kapı bozuk'),
    ...visit('s1', -1, shownBefore),
    ...visit('baska', 0, shownBefore ? '' : 'Köpek var'),
  };
  const cloud = await openTestCloud(buildBusiness({ owner: 'patron', documents }), { triggers: [] });
  await contractVisits.run(cloud.cloudAt(cloud.now));
  const opened = cloud.stored(`users/patron/randevular/soz_s1_${formatDate(soon, 'yMMdd')}`);
  expect(opened).toMatchObject({ durum: 'bekliyor', musteriAd: 'Petek Apt.' });
  expect(opened?.musteriNot).toBe(expected);
});

test('another date moves the latest visit, not one before it that nobody has finished', async () => {
  const cloud = await openTestCloud(buildBusiness({ owner: 'patron' }), { triggers: [followContract] });
  const path = 'users/patron/sozlesmeler/s1';
  const day = atTime(addDays(new Date(), 3), 9);
  const forgotten = { musteriId: 'm1', durum: 'bekliyor', zaman: addMonths(day, -1) };
  await cloud.write('patron', { path: 'users/patron/randevular/soz_s1_20200101', set: forgotten });
  await cloud.write('patron', { path, set: { musteriId: 'm1', periyotAy: 1, sonrakiZiyaret: day } });
  await cloud.write('ofis', { path, merge: { sonrakiZiyaret: addDays(day, 2) } });
  const days = cloud.documentsIn('users/patron/randevular').map(({ zaman }) => shown(zaman));
  expect(days.sort()).toEqual([forgotten.zaman, atTime(addDays(day, 2), 9)].map(shown));
});

describe('another date, chosen while the visit stands in the calendar', () => {
  const today = startOfDay(new Date());
  const first = atTime(addDays(today, 3), 9);
  const half = addMonths(first, 6);
  const corrected = addDays(today, 5);

  async function choose(date: Date, planned: Fields = {}) {
    const cloud = await openTestCloud(buildBusiness({ owner: 'patron' }), { triggers: [followContract] });
    const path = 'users/patron/sozlesmeler/s1';
    const visits = 'users/patron/randevular';
    const saved = { musteriId: 'm1', durum: 'aktif', periyotAy: 6, sonrakiZiyaret: startOfDay(first) };
    await cloud.write('patron', { path, set: saved });
    const [opened] = cloud.documentsIn(visits);
    expect(shown(opened!.zaman)).toBe(shown(first));
    const visit = `${visits}/soz_s1_${formatDate(first, 'yMMdd')}`;
    await cloud.write('ofis', { path: visit, merge: planned });
    await cloud.write('ofis', { path, merge: { sonrakiZiyaret: date } });
    expect(await cloud.repeatEvents()).toEqual([]);
    const dates = cloud.documentsIn(visits).map(({ zaman }) => shown(zaman));
    return { visits: dates, next: shown(cloud.stored(path)!.sonrakiZiyaret) };
  }

  test.each<[string, Date, Fields, Date, Date]>([
    ['moves the visit', corrected, {}, atTime(corrected, 9), addMonths(corrected, 6)],
    [
      'also far ahead',
      addDays(today, 40),
      {},
      atTime(addDays(today, 40), 9),
      addMonths(addDays(today, 40), 6),
    ],
    ['not one that somebody goes to', corrected, { atananUid: 'usta' }, first, half],
    ['not one that has its own hour', corrected, { zaman: atTime(first, 14) }, atTime(first, 14), half],
    ['is the next visit’s when that is due', addMonths(today, 7), {}, first, addMonths(today, 7)],
  ])('%s', async (_, date, planned, visit, next) => {
    const found = await choose(date, planned);
    expect(found.visits).toEqual([shown(visit)]);
    expect(String(found.next).slice(0, 10)).toBe(formatDate(next, 'y-MM-dd'));
  });
});

test('a cancelled visit comes back when its contract is planned for the same day again', async () => {
  const cloud = await openTestCloud(buildBusiness({ owner: 'patron' }), { triggers: [followContract] });
  const day = addDays(startOfDay(new Date()), 3);
  const path = 'users/patron/sozlesmeler/s1';
  const visit = `users/patron/randevular/soz_s1_${formatDate(day, 'yMMdd')}`;
  const saved = { musteriId: 'm1', durum: 'aktif', periyotAy: 6, sonrakiZiyaret: day };
  await cloud.write('patron', { path, set: saved });
  const planned = { zaman: atTime(day, 14), atananUid: 'usta', atananAd: 'Ali', yolaCikis: new Date() };
  await cloud.write('ofis', { path: visit, merge: { ...planned, durum: 'iptal', iptalSebep: 'Evde yok' } });

  await cloud.write('ofis', { path, merge: { sonrakiZiyaret: day } });
  expect(cloud.documentsIn('users/patron/randevular')).toHaveLength(1);
  const { zaman, ...again } = cloud.stored(visit)!;
  expect(shown(zaman)).toBe(shown(atTime(day, 9)));
  expect(again).toMatchObject({ durum: 'bekliyor', yolaCikis: null, atananUid: null, atananAd: '' });
  expect(again).not.toHaveProperty('iptalSebep');
  expect(shown(cloud.stored(path)!.sonrakiZiyaret)).toBe(shown(addMonths(day, 6)));
  expect(await cloud.repeatEvents()).toEqual([]);
});

test('a contract that can’t be planned stops no other business’s visits', async () => {
  const fault = vi.spyOn(console, 'error').mockImplementation(() => {});
  const cloud = await openTestCloud(buildBusiness({ owner: 'patron' }), { triggers: [] });
  const plan = { durum: 'aktif', sonrakiZiyaret: addDays(cloud.now, 3) };
  await cloud.write(
    '',
    { path: 'users/ada', set: { rol: 'usta' } },
    { path: 'users/ada/sozlesmeler/s1', set: { ...plan, periyotAy: 1e300 } },
    { path: 'users/patron/sozlesmeler/s1', set: { ...plan, periyotAy: 1 } },
  );
  await contractVisits.run(cloud.cloudAt(cloud.now));
  expect(cloud.documentsIn('users/patron/randevular')).toHaveLength(1);
  expect(fault).toHaveBeenCalledOnce();
  fault.mockRestore();
});
