import { expect, test } from 'vitest';
import type { Fields } from '#/model/writes';
import { rememberVisit } from '#cloud/functions/jobs/rememberVisit';
import { buildBusiness } from '#cloud/local/demo/buildBusiness';
import { openTestCloud } from '#cloud/local/functions/testCloud';

const root = 'users/patron';
const day = (date: number, hour = 9) => new Date(Date.UTC(2027, 0, date, hour - 3));
const open = (documents: { [path: string]: Fields }) =>
  openTestCloud(buildBusiness({ owner: 'patron', documents }), { triggers: [rememberVisit] });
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
