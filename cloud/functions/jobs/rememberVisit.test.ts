import { expect, test } from 'vitest';
import type { Fields } from '#/model/writes';
import { followDevice } from '#cloud/functions/customers/followDevice';
import { rememberVisit } from '#cloud/functions/jobs/rememberVisit';
import { buildBusiness } from '#cloud/local/demo/buildBusiness';
import { openTestCloud } from '#cloud/local/functions/testCloud';

const root = 'users/patron';
const day = (date: number, hour = 9) => new Date(Date.UTC(2027, 0, date, hour - 3));
const open = (documents: { [path: string]: Fields }) =>
  openTestCloud(buildBusiness({ owner: 'patron', documents }), { triggers: [rememberVisit, followDevice] });
type Cloud = Awaited<ReturnType<typeof open>>;
const merge = (cloud: Cloud, path: string, fields: Fields) =>
  cloud.write('patron', { path: `${root}/${path}`, merge: fields });
/** The date and hour in January on which a stored moment lies. */
const moment = (stored: unknown) => {
  const date = (stored as { toDate(): Date } | null | undefined)?.toDate();
  return date ? `${date.getUTCDate()}. ${date.getUTCHours() + 3}:00` : null;
};

test('nobody is reminded of a device while a visit to it is planned', async () => {
  const cloud = await open({
    'cihazlar/kombi': { musteriId: 'ece' },
    'cihazlar/klima': { musteriId: 'ece' },
  });
  const putOff = () =>
    ['kombi', 'klima'].map((id) => moment(cloud.stored(`${root}/cihazlar/${id}`)?.bekletBitis));
  const steps: [Fields, (string | null)[]][] = [
    [
      { musteriId: 'ece', durum: 'bekliyor', zaman: day(4), cihazId: 'kombi', aciklama: 'Arıza' },
      ['5. 9:00', null],
    ],
    [{ zaman: day(6, 14) }, ['7. 14:00', null]],
    [{ cihazId: 'klima' }, [null, '7. 14:00']],
    [{ durum: 'iptal' }, [null, null]],
    [{ durum: 'bekliyor' }, [null, '7. 14:00']],
  ];
  for (const [fields, expected] of steps) {
    await merge(cloud, 'randevular/r1', fields);
    expect(putOff()).toEqual(expected);
  }

  // The last one counts, whichever was given first.
  const sooner = { musteriId: 'ece', durum: 'bekliyor', zaman: day(3), cihazId: 'klima' };
  await merge(cloud, 'randevular/r2', sooner);
  expect(putOff()).toEqual([null, '7. 14:00']);
  await merge(cloud, 'randevular/r1', { durum: 'iptal' });
  expect(putOff()).toEqual([null, '4. 9:00']);
  await merge(cloud, 'randevular/r2', { durum: 'iptal' });
  await merge(cloud, 'randevular/r1', { durum: 'bekliyor' });

  // Somebody has spoken with the customer meanwhile.
  await merge(cloud, 'cihazlar/klima', { bekletBitis: day(30) });
  await merge(cloud, 'randevular/r1', { durum: 'yolda' });
  await cloud.write('patron', { path: `${root}/randevular/r1`, delete: true });
  expect(putOff()).toEqual([null, '30. 9:00']);
  expect(await cloud.repeatEvents()).toEqual([]);
});

test('a visit by contract is the last maintenance of all its devices, and the last job', async () => {
  const cloud = await open({
    'musteriler/ece': { sonIs: day(1), guncelleme: day(1) },
    'sozlesmeler/s1': { cihazIdler: ['salon', 'ofis', 'silinen'] },
    'cihazlar/salon': { musteriId: 'ece', sonBakim: day(1) },
    'cihazlar/ofis': { musteriId: 'ece', sonBakim: day(20) },
    'randevular/ariza': { musteriId: 'ece', zaman: day(2), durum: 'basladi', cihazId: 'salon' },
  });
  const dates = () => [
    moment(cloud.stored(`${root}/cihazlar/salon`)?.sonBakim),
    moment(cloud.stored(`${root}/cihazlar/ofis`)?.sonBakim),
    moment(cloud.stored(`${root}/musteriler/ece`)?.sonIs),
  ];
  await merge(cloud, 'randevular/ariza', { durum: 'tamam', aciklama: 'Su akıtıyor' });
  expect(dates()).toEqual(['1. 9:00', '20. 9:00', '2. 9:00']);

  const visit = 'randevular/soz_s1_20270104';
  await merge(cloud, visit, { musteriId: 'ece', zaman: day(4), durum: 'bekliyor' });
  expect(moment(cloud.stored(`${root}/cihazlar/salon`)?.bekletBitis)).toBe('5. 9:00');
  await merge(cloud, visit, { durum: 'basladi', baslama: day(3, 11) });
  await merge(cloud, visit, { durum: 'tamam' });
  expect(dates()).toEqual(['3. 11:00', '20. 9:00', '3. 11:00']);
  expect(cloud.stored(`${root}/cihazlar/salon`)?.bekletBitis).toBeNull();
  expect(moment(cloud.stored(`${root}/musteriler/ece`)?.guncelleme)).toBe('1. 9:00');

  // What is written late of earlier work takes nothing back.
  const late = { musteriId: 'ece', zaman: day(2), cihazId: 'salon', aciklama: 'Kombi bakımı' };
  await merge(cloud, 'randevular/gec', { ...late, durum: 'tamam' });
  expect(dates()).toEqual(['3. 11:00', '20. 9:00', '3. 11:00']);

  // Of other visits, those in which the work itself was maintenance.
  const done = { ...late, durum: 'tamam' };
  await merge(cloud, 'randevular/bakim', { ...done, zaman: day(5) });
  await merge(cloud, 'randevular/gorusme', { ...done, tur: 'gorusme', zaman: day(7) });
  await merge(cloud, 'randevular/onarim', { ...done, isId: 'j', zaman: day(8) });
  expect(dates()).toEqual(['5. 9:00', '20. 9:00', '8. 9:00']);
  expect(await cloud.repeatEvents()).toEqual([]);
});

const monthly = { musteriId: 'petek', bakimAy: 1, sonBakim: day(1) };
const lift = { ...monthly, meslekId: 'asansor' };
const boiler = { ...monthly, meslekId: 'kombi' };
const pump = { ...monthly, meslekId: 'hidrofor-pompa' };
const cooler = { ...monthly, meslekId: 'klima' };
const visit = 'randevular/soz_s1_20270104';
const byContract = { musteriId: 'petek', durum: 'bekliyor', zaman: day(4) };

test.each<[ad: string, devices: { [id: string]: Fields }, meant: string, months?: number]>([
  ['Bakım sözleşmesi', { sag: lift, sol: lift }, 'sag sol'],
  ['Petek Apt. bakımı', { asansor: lift }, 'asansor'],
  ['Bakım', { kombi: boiler, klima: cooler }, ''],
  ['Bakım', { kombi: boiler, klima: { ...cooler, bakimAy: 0 } }, 'kombi'],
  ['Servis', { biri: { ...monthly, tur: 'Sauna' }, oteki: { ...monthly, tur: 'Jakuzi' } }, ''],
  ['Klima bakımı', { kombi: boiler, klima: cooler }, 'klima'],
  ['Yıllık klima bakımı', { kombi: boiler }, ''],
  ['Pompa bakımı', { asansor: lift }, ''],
  ['Klimaların bakımı', { kombi: boiler }, ''],
  ['Kombinin yıllık bakımı', { kombi: boiler, klima: cooler }, 'kombi'],
  ['Otomatik kapı bakımı', { kapi: { ...monthly, meslekId: 'otomatik-kapi' } }, 'kapi'],
  ['Asansör ve hidrofor bakımı', { asansor: lift, pompa: pump, kombi: boiler }, 'asansor pompa'],
  ['KOMBİ VE KLİMA BAKIMI', { kombi: boiler, klima: cooler, asansor: lift }, 'kombi klima'],
  ['Kombi/klima, asansör', { kombi: boiler, klima: cooler, asansor: lift }, 'kombi klima asansor'],
  ['Klima bakımı', { klima: cooler, komsu: { ...cooler, musteriId: 'ece' } }, 'klima'],
  ['PETEK APT. ASANSÖR BAKIMI', { asansor: lift, kombi: boiler }, 'asansor'],
  ["Petek Apt.'nin bakımı", { asansor: lift }, 'asansor'],
  ['Petek Apartmanı aylık bakım', { asansor: lift }, 'asansor'],
  // Refilled once a year, whoever comes each month.
  ['Aylık hidrant kontrolü', { tup: { ...monthly, meslekId: 'yangin', bakimAy: 12 } }, '', 1],
  ['Klima bakımı', { klima: { ...cooler, bakimAy: 6 } }, 'klima', 6],
  ['Aylık bakım', { asansor: lift, kombi: { ...boiler, bakimAy: 12 } }, 'asansor', 1],
])('a visit by "%s" that names no device is for those it means', async (ad, devices, meant, months = 12) => {
  const cards = Object.entries(devices).map(([id, fields]) => [`cihazlar/${id}`, fields]);
  const cloud = await open({
    'sozlesmeler/s1': { ad, musteriAd: 'Petek Apt.', cihazIdler: [], periyotAy: months },
    ...Object.fromEntries(cards),
  });
  const those = (field: string, date: string | null) =>
    Object.keys(devices)
      .filter((id) => moment(cloud.stored(`${root}/cihazlar/${id}`)?.[field]) === date)
      .join(' ');
  await merge(cloud, visit, byContract);
  expect(those('bekletBitis', '5. 9:00')).toBe(meant);
  await merge(cloud, visit, { durum: 'iptal' });
  expect(those('bekletBitis', '5. 9:00')).toBe('');
  await merge(cloud, visit, { durum: 'tamam' });
  expect(those('sonBakim', '4. 9:00')).toBe(meant);
  expect(await cloud.repeatEvents()).toEqual([]);
});

test('a device that is entered while its visit is planned reminds nobody before that', async () => {
  const cloud = await open({ 'sozlesmeler/s1': { ad: 'Asansör aylık bakımı' } });
  await merge(cloud, visit, byContract);
  await merge(cloud, 'cihazlar/sag', lift);
  await merge(cloud, 'cihazlar/sol', { ...lift, bekletBitis: day(20) });
  await merge(cloud, 'cihazlar/yuk', { ...lift, bakimAy: 0 });
  const putOff = () =>
    ['sag', 'sol', 'yuk'].map((id) => moment(cloud.stored(`${root}/cihazlar/${id}`)?.bekletBitis));
  expect(putOff()).toEqual(['5. 9:00', '20. 9:00', null]);
  await merge(cloud, 'cihazlar/yuk', { bakimAy: 1 });
  expect(putOff()).toEqual(['5. 9:00', '20. 9:00', '5. 9:00']);

  // Looked after on another day meanwhile: what is told late of its first one puts nothing off any more.
  await merge(cloud, 'cihazlar/sag', { sonBakim: day(3), bekletBitis: null });
  expect(await cloud.repeatEvents()).toEqual([]);
});
