import { beforeEach, expect, test } from 'vitest';
import { documentNumber } from '#cloud/functions/numbers/documentNumber';
import { buildBusiness } from '#cloud/local/demo/buildBusiness';
import { openTestCloud } from '#cloud/local/functions/testCloud';

let cloud: Awaited<ReturnType<typeof openTestCloud>>;
beforeEach(async () => {
  cloud = await openTestCloud(
    buildBusiness({
      owner: 'patron',
      profile: { isletme: true },
      team: [
        { userName: 'satis', name: 'Ece Ak', departments: ['satis'] },
        { userName: 'usta', name: 'Ali Demir', departments: ['usta'] },
        { userName: 'depo', name: 'Can Su', departments: ['depo'] },
      ],
      documents: {
        'isler/eski': { formNo: 12 },
        'isler/j1': { formNo: null, randevuId: 'r1' },
        'isler/j2': { formNo: null, randevuId: null },
        'isler/iptal': { iptal: true },
        'randevular/eski': { formNo: 16 },
        'randevular/bozuk': { formNo: 'A' },
        'randevular/r1': { atananUid: 'usta', isId: 'j1' },
        'randevular/r2': { atananUid: 'baskasi' },
        'teklifler/t1': { no: 7 },
      },
    }),
    { triggers: [] },
  );
});
const ask = (uid: string, tur: string, path = '') => {
  const [kol, id] = path.split('/');
  return cloud.call(documentNumber, uid, { tur, ...(path && { kol, id }) });
};

test('a visit has one form number, its job the same, the next job the next', async () => {
  expect(await ask('usta', 'form', 'randevular/r1')).toEqual({ no: 17, yazildi: true });
  expect(await ask('usta', 'form', 'randevular/r1')).toEqual({ no: 17, yazildi: true });
  expect(await ask('patron', 'form', 'isler/j1')).toEqual({ no: 17, yazildi: true });
  expect(await ask('patron', 'form', 'isler/j2')).toEqual({ no: 18, yazildi: true });
  expect(cloud.stored('users/patron/isler/j2')?.formNo).toBe(18);

  // An old copy of the job comes back without the number.
  await cloud.write('patron', { path: 'users/patron/isler/j2', merge: { formNo: null } });
  expect(await ask('patron', 'form', 'isler/j2')).toEqual({ no: 18, yazildi: true });
});

test('phones that ask at once get different numbers, and none is left out', async () => {
  const answers = await Promise.all(Array.from({ length: 20 }, () => ask('satis', 'teklif')));
  const numbers = answers.map((answer) => answer.no as number).sort((a, b) => a - b);
  expect(numbers).toEqual(Array.from({ length: 20 }, (_, index) => 8 + index));
});

test('a number whose answer got lost is given to the next one, unless he has asked already', async () => {
  let undo: () => Promise<unknown> = async () => {};
  const ifLost = (run: typeof undo) => {
    undo = run;
  };
  const caller = { uid: 'satis', signedInAt: Date.now(), secondFactor: undefined };
  const request = { data: { tur: 'teklif' }, caller, device: '', ifLost };
  expect(await documentNumber.handle(request, cloud.cloudAt(cloud.now))).toMatchObject({ no: 8 });
  await undo();
  expect(await documentNumber.handle(request, cloud.cloudAt(cloud.now))).toMatchObject({ no: 8 });
  expect(await ask('patron', 'teklif')).toMatchObject({ no: 9 });
  await undo();
  expect(await ask('patron', 'teklif')).toMatchObject({ no: 10 });
});

test.each([
  ['depo', 'form', 'isler/j1', 'yetkin yok'],
  ['usta', 'form', 'randevular/r2', 'yetkin yok'],
  ['usta', 'teklif', '', 'yetkin yok'],
  ['patron', 'form', 'isler/iptal', 'İptal edilen kayda numara verilmez.'],
  ['patron', 'form', 'isler/yok', 'Kayıt bulunamadı.'],
  ['patron', 'form', 'kasa/x', 'İstek geçersiz'],
  ['patron', 'form', '', 'İstek geçersiz'],
])('%s asking for a number (%s) of "%s" is refused', async (uid, tur, path, message) => {
  await expect(ask(uid, tur, path)).rejects.toThrow(message);
  expect(cloud.documentsIn('users/patron/sayaclar')).toEqual([]);
});

test('a one-person account goes on from what its phone has counted', async () => {
  const own = await openTestCloud(buildBusiness({ owner: 'tek', profile: { sonTeklifNo: 4 } }), {
    triggers: [],
  });
  expect(await own.call(documentNumber, 'tek', { tur: 'teklif' })).toMatchObject({ no: 5 });
  await own.write('tek', { path: 'users/tek', update: { sonTeklifNo: 9 } });
  expect(await own.call(documentNumber, 'tek', { tur: 'teklif' })).toMatchObject({ no: 10 });
  expect(own.stored('users/tek')?.sonTeklifNo).toBe(10);
});
