import { beforeEach, describe, expect, test } from 'vitest';
import { depotQuantities } from '#cloud/functions/field/depotQuantities';
import { proofPhotos } from '#cloud/functions/field/proofPhotos';
import { vehicleDeliveryAnswer } from '#cloud/functions/field/vehicleDeliveryAnswer';
import { vehicleMovements } from '#cloud/functions/field/vehicleMovements';
import { verificationKey } from '#cloud/functions/field/verificationKey';
import { firmSignature } from '#cloud/functions/quotes/firmSignature';
import { priceLinkKey } from '#cloud/functions/settings/priceLinkKey';
import { buildBusiness } from '#cloud/local/demo/buildBusiness';
import { openTestCloud } from '#cloud/local/functions/testCloud';

const at = (day: number) => new Date(Date.UTC(2026, 0, day));
const root = 'users/patron';
let cloud: Awaited<ReturnType<typeof openTestCloud>>;
beforeEach(async () => {
  const technician = (userName: string) => ({ userName, name: userName, departments: ['usta' as const] });
  cloud = await openTestCloud(
    buildBusiness({
      owner: 'patron',
      profile: { isletme: true, yetkiliAdi: 'Ada' },
      team: [technician('ali'), technician('veli'), technician('can')],
      documents: {
        'ekipAraclari/v1': { ad: 'Transit', uyeler: ['ali', 'veli'] },
        'malzemeTalepleri/t1': {
          tur: 'liste',
          durum: 'teslim',
          ustaOnay: 'bekliyor',
          ustaUid: 'veli',
          tarih: at(2),
        },
        'malzemeTalepleri/t2': { tasiyici: 'arac_v1', ustaUid: 'eski', tarih: at(3) },
        'malzemeTalepleri/t3': { ustaUid: 'can', tarih: at(4) },
        'stokHareketleri/h1': { tasiyici: 'arac_v1', tur: 'sayim', ad: 'Vida', miktar: -1, tarih: at(5) },
        'stokHareketleri/h2': { tasiyici: 'arac_v1', tur: 'sarf', ad: 'Vida', miktar: -1, tarih: at(6) },
        'randevular/r1': { atananUid: 'ali', zaman: at(9) },
        'isler/j1': {},
        'stok/b': { ad: 'Zımpara', miktar: 3, satisFiyati: 90 },
        'stok/a': { ad: 'Çivi', miktar: 5 },
        'stok/c': { ad: 'Montaj', kartTuru: 'hizmet' },
        'stok/d': { ad: 'Eski', aktif: false },
      },
    }),
    { triggers: [] },
  );
});

describe('a shared vehicle', () => {
  test('shows what all its people moved', async () => {
    const seen = await cloud.call(vehicleMovements, 'ali', { adet: 60 });
    expect(seen.arac).toEqual({ id: 'v1' });
    expect(seen.talepler).toMatchObject([{ id: 't2', tarih: at(3).getTime() }, { id: 't1' }]);
    expect(seen.sayimlar).toMatchObject([{ ad: 'Vida', miktar: -1, tarih: at(5).getTime() }]);
    expect(await cloud.call(vehicleMovements, 'can', { adet: 60 })).not.toHaveProperty('arac');
  });

  test('takes a delivery that any of them has counted, once', async () => {
    const answer = (uid: string, karar: string, more = {}) =>
      cloud.call(vehicleDeliveryAnswer, uid, { talepId: 't1', karar, ...more });
    await expect(answer('can', 'onayla')).rejects.toThrow('yetkin yok');
    const duzeltme = [{ ad: 'Vida', miktar: 2, birim: 'adet' }];
    for (let time = 0; time < 2; time++) await answer('ali', 'duzeltme', { duzeltme, not: ' Eksik ' });
    expect(cloud.stored(`${root}/malzemeTalepleri/t1`)).toMatchObject({
      ustaOnay: 'duzeltme',
      duzeltme,
      duzeltmeNotu: 'Eksik',
    });
    await expect(answer('veli', 'onayla')).rejects.toThrow('Bu teslim daha önce yanıtlanmış.');
  });
});

test('photos of finished work arrive whoever has the job now, and only for this job', async () => {
  const send = (uid: string, ...yollar: string[]) =>
    cloud.call(proofPhotos, uid, { randevuId: 'r1', yollar: yollar.map((path) => `${root}/isler/${path}`) });
  expect(await send('ali', 'bitis_r1/a.jpg', 'bitis_r1/a.jpg', 'eksik_r1/b.jpg')).toEqual({ eklenen: 2 });
  expect(await send('veli', 'bitis_r1/a.jpg', 'bitis_r1/c.jpg')).toEqual({ eklenen: 1 });
  expect(cloud.stored(`${root}/randevular/r1`)?.kanitFotolari).toMatchObject([
    { tur: 'bitis', ustaAd: 'ali', sebep: '' },
    { tur: 'eksik' },
    { ustaAd: 'veli', sebep: 'baskaUsta' },
  ]);
  for (const path of ['bitis_r2/a.jpg', 'bitis_r1/../x/a.jpg', 'j1/a.jpg']) {
    await expect(send('ali', path)).rejects.toThrow('Fotoğraf yolu bu işe ait değil.');
  }
});

test('technicians learn what the depot has, and no price', async () => {
  const { kalemler } = await cloud.call(depotQuantities, 'ali', {});
  expect(kalemler).toEqual([
    { id: 'a', ad: 'Çivi', birim: 'adet', miktar: 5 },
    { id: 'b', ad: 'Zımpara', birim: 'adet', miktar: 3 },
  ]);
});

test('keys of public pages stay until the owner renews them', async () => {
  const form = (uid: string, tur: string, id: string) => cloud.call(verificationKey, uid, { tur, id });
  const { anahtar } = await form('ali', 'randevu', 'r1');
  expect(anahtar).toMatch(/^[\w-]{24}$/);
  expect(await form('patron', 'randevu', 'r1')).toEqual({ anahtar });
  await expect(form('veli', 'randevu', 'r1')).rejects.toThrow('yetkin yok');
  await expect(form('ali', 'is', 'j1')).rejects.toThrow('yetkin yok');

  const prices = (data = {}) => cloud.call(priceLinkKey, 'patron', data);
  const first = await prices();
  expect(await prices()).toEqual(first);
  const renewed = await prices({ yenile: true });
  expect(renewed).not.toEqual(first);
  expect(cloud.stored('users/patron')?.fiyatAnahtari).toBe(renewed.anahtar);
  await expect(cloud.call(priceLinkKey, 'ali', {})).rejects.toThrow('yetkin yok');
});

test('the firm signs a contract that came signed through the link, once', async () => {
  const imza = Buffer.from('89504e470d0a1a0a0000', 'hex').toString('base64');
  const sign = (image = imza) => cloud.call(firmSignature, 'patron', { teklifId: 't1', imza: image });
  const sozlesme = { kaynak: 'link', metin: 'Metin', musteriImza: 'M', satisciImza: '', tarih: at(1) };
  await cloud.write('', { path: `${root}/teklifler/t1`, set: {} });
  await expect(sign()).rejects.toThrow('İmzalanacak sözleşme yok.');
  await cloud.write('', { path: `${root}/teklifler/t1`, set: { sozlesme } });
  await expect(sign('x')).rejects.toThrow('İmza okunamadı; yeniden at.');
  for (let time = 0; time < 2; time++) await sign();
  expect(cloud.stored(`${root}/teklifler/t1`)?.sozlesme).toMatchObject({
    metin: 'Metin',
    musteriImza: 'M',
    satisciImza: imza,
    satisciAd: 'Ada',
  });
  await expect(sign(`${imza.slice(0, -1)}B`)).rejects.toThrow('Bu sözleşme firma adına zaten imzalanmış.');
});
