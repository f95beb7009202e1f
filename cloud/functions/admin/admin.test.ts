import { beforeEach, describe, expect, test } from 'vitest';
import type { Fields } from '#/model/writes';
import { deleteRecord } from '#cloud/functions/admin/deleteRecord';
import { findRecords } from '#cloud/functions/admin/findRecords';
import { moveCosts } from '#cloud/functions/admin/moveCosts';
import { removedCustomers } from '#cloud/functions/admin/removedCustomers';
import { buildBusiness } from '#cloud/local/demo/buildBusiness';
import { openTestCloud } from '#cloud/local/functions/testCloud';

const root = 'users/patron';
const at = (day: number) => new Date(Date.UTC(2026, 0, day, 9));
let cloud: Awaited<ReturnType<typeof openTestCloud>>;
async function open(documents: { [path: string]: Fields }, isletme = true) {
  const firm = buildBusiness({ owner: 'patron', profile: { isletme }, documents });
  const admin = buildBusiness({ owner: 'yonetici', profile: { rol: 'admin', firmaAdi: 'Ortafel' } });
  cloud = await openTestCloud({
    userNames: [...firm.userNames, ...admin.userNames],
    writes: [...firm.writes, ...admin.writes],
  });
}
const stored = (path: string) => cloud.stored(`${root}/${path}`);
const remove = (path: string, sebep = 'Yanlış hesap') => {
  const [kol, id] = path.split('/');
  return cloud.call(deleteRecord, 'yonetici', { uid: 'patron', kol, id, sebep });
};

describe('records of a business', () => {
  beforeEach(() =>
    open({
      'musteriler/m1': { ad: 'Ayşe Işık', tel: '0555 123 45 67' },
      'cihazlar/c1': { musteriId: 'm1' },
      'teklifler/t1': {
        no: 42,
        musteriId: 'm1',
        musteriAd: 'Ayşe Işık',
        tarih: at(1),
        iscilik: 100,
        sonrakiId: 't2',
      },
      'teklifler/t2': { no: 42, revizyon: 1, oncekiId: 't1', faturaNo: 'F1', musteriId: 'm1', tarih: at(2) },
      'teklifler/onayli': { musteriOnay: { ad: 'Ayşe', tarih: at(1) } },
      'teklifler/sozlesmeli': { sozlesme: { metin: 'Madde 1' } },
      'musteriLinkleri/t1': { anahtar: 'k' },
      'isler/j1': { formNo: 87, musteriId: 'm1', tarih: at(3), randevuId: 'r1' },
      'isler/eski': { musteriId: 'gitti', musteriAd: 'Veli Ak', tarih: at(4), iscilik: 50 },
      'tahsilatlar/p1': {
        musteriId: 'gitti',
        musteriAd: 'Veli Ak',
        tutar: 50,
        yontem: 'Nakit',
        tarih: at(5),
      },
      'randevular/r1': { formNo: 87, musteriId: 'm1', musteriAd: 'Ayşe Işık', zaman: at(3) },
      'randevular/plan': { musteriId: 'gitti', musteriTel: '0532 765 43 21', zaman: at(6) },
      'randevular/odendi': { zaman: at(6), hakedisOdeme: at(7) },
      'randevular/imzali': { zaman: at(6), musteriImza: 'png' },
      'stok/vida': { miktar: 3 },
      'malzemeTalepleri/x': {
        tur: 'liste',
        durum: 'teslim',
        ustaUid: 'ali',
        randevuId: 'r1',
        kalemler: [{ stokId: 'vida', ad: 'Vida', miktar: 2 }],
        kullanilan: [{ stokId: 'vida', ad: 'Vida', miktar: 2 }],
      },
    }),
  );

  test.each([
    ['musteri', 'isik', ['musteriler/m1']],
    ['musteri', '123 45', ['musteriler/m1']],
    ['musteri', '123', []],
    ['teklif', '42', ['teklifler/t2', 'teklifler/t1']],
    ['servisFormu', '87', ['isler/j1', 'randevular/r1']],
    ['is', 'j1', ['isler/j1']],
    ['is', 'AYŞE', ['isler/j1', 'randevular/r1']],
  ])('are found as %s by "%s"', async (tur, aranan, expected) => {
    const { sonuclar } = await cloud.call(findRecords, 'yonetici', { uid: 'patron', tur, aranan });
    expect((sonuclar as { kol: string; id: string }[]).map(({ kol, id }) => `${kol}/${id}`)).toEqual(
      expected,
    );
  });

  test('are deleted with a reason, a copy, and what hangs on them', async () => {
    const found = await cloud.call(findRecords, 'yonetici', {
      uid: 'patron',
      tur: 'musteri',
      aranan: 'ayşe',
    });
    expect(found.sonuclar).toMatchObject([{ belgeler: '1 iş kaydı, 2 teklif, 1 randevu', cihaz: 1 }]);
    for (let time = 0; time < 2; time++) {
      expect(await remove('musteriler/m1')).toEqual({ adYazilan: 1, ekSilinen: 1, stokIade: 0 });
    }
    expect(stored('isler/j1')?.musteriAd).toBe('Ayşe Işık');
    expect(cloud.documentsIn('yoneticiSilmeleri')).toMatchObject([
      { hedefUid: 'patron', kol: 'musteriler', sebep: 'Yanlış hesap', silenAd: 'Ortafel', kopya: [{}, {}] },
    ]);

    // It came back with a backup: the first deletion stays on record.
    await cloud.write('', { path: `${root}/musteriler/m1`, set: { ad: 'Ayşe Işık' } });
    await remove('musteriler/m1', 'Çift kayıt');
    const reasons = cloud.documentsIn('yoneticiSilmeleri').map(({ sebep }) => sebep);
    expect(reasons.sort()).toEqual(['Yanlış hesap', 'Çift kayıt']);

    expect(await remove('teklifler/t1')).toMatchObject({ ekSilinen: 1 });
    expect(stored('teklifler/t2')?.oncekiId).toBeNull();
    const official = ['teklifler/t2', 'teklifler/onayli', 'teklifler/sozlesmeli'];
    for (const path of [...official, 'randevular/odendi', 'randevular/imzali']) {
      await expect(remove(path), path).rejects.toThrow('Bu belge imzalı ya da faturalı');
    }
    await expect(remove('teklifler/yok')).rejects.toThrow('Kayıt bulunamadı.');
    await expect(remove('isler/j1', ' x ')).rejects.toThrow('Silme sebebini en az 3 harfle yaz.');

    expect(await remove('isler/j1')).toEqual({ adYazilan: 0, ekSilinen: 2, stokIade: 1 });
    expect([stored('randevular/r1'), stored('malzemeTalepleri/x'), stored('stok/vida')?.miktar]).toEqual([
      undefined,
      undefined,
      5,
    ]);
  });

  test('outlive their customer’s card, and can be looked up', async () => {
    const ask = (uid: string) => cloud.call(removedCustomers, uid, { uid: 'patron' });
    const { gruplar, sinirli } = await ask('yonetici');
    expect([gruplar, sinirli]).toMatchObject([
      [
        {
          anahtar: 'gitti',
          ad: 'Veli Ak',
          tel: '0532 765 43 21',
          sonTarih: at(5).getTime(),
          belgeler: [{ tur: 'Tahsilat' }, { tur: 'İş kaydı', kol: 'isler', id: 'eski' }],
        },
      ],
      false,
    ]);
    expect((await ask('patron')).gruplar).toHaveLength(1);
    await expect(cloud.call(removedCustomers, 'patron', { uid: 'yonetici' })).rejects.toThrow('yetkin yok');
  });
});

test('a job deleted for somebody who works alone puts its material back', async () => {
  await open(
    { 'stok/vida': { miktar: 3 }, 'isler/j1': { malzemeler: [{ stokId: 'vida', miktar: 2 }] } },
    false,
  );
  expect(await remove('isler/j1')).toMatchObject({ stokIade: 1 });
  expect(stored('stok/vida')?.miktar).toBe(5);
});

test('old costs move to where only few may read them; what is there already stays', async () => {
  await open({
    'stok/vida': { miktar: 3, alisFiyati: 10, ortalamaMaliyet: 9 },
    'stokMaliyetleri/vida': { alisFiyati: 12 },
    'stokHareketleri/h1': { stokId: 'vida', birimMaliyet: 10, tutar: 30, tarih: at(1) },
    'satinAlmalar/s1': { tutar: 50, kalemler: [{ stokId: 'vida', birimFiyat: 10 }] },
    'teklifler/t1': {
      durum: 'kabul',
      malzemeler: [{ stokId: 'vida', ad: 'Vida', miktar: 2, birimMaliyet: 10 }],
    },
    'isler/j1': {
      musteriAd: 'Ece',
      malzemeMaliyeti: 20,
      malzemeler: [{ stokId: 'vida', ad: 'Vida', miktar: 2, birimMaliyet: 10 }],
    },
    'isler/iptal': { iptal: true, malzemeler: [{ ad: 'Vida', birimMaliyet: 10 }] },
    'sayimlar/c1': { farkTutari: 10, farklar: { vida: { fark: -1, tutar: -10, birimMaliyet: 10 } } },
  });
  const run = (kuru: boolean, sonraki = '') => cloud.call(moveCosts, 'yonetici', { kuru, sonraki, adet: 1 });
  const one = { kart: 1, hareket: 1, sayim: 1, satinAlma: 1, teklif: 1, is: 2 };
  expect(await run(true)).toEqual({ hesaplar: [one], sonraki: 'patron' });
  expect(stored('stok/vida')?.alisFiyati).toBe(10);

  await run(false);
  expect(await run(false, 'patron')).toMatchObject({ sonraki: '' });
  expect(cloud.stored('yedekDurum/maliyetTasima')?.bitti).toBeDefined();
  expect(stored('stok/vida')).toEqual({ miktar: 3 });
  expect(stored('stokMaliyetleri/vida')).toMatchObject({ alisFiyati: 12, ortalamaMaliyet: 9 });
  expect(stored('stokHareketMaliyetleri/h1')).toMatchObject({ stokId: 'vida', birimMaliyet: 10, tutar: 30 });
  expect(stored('satinAlmaFiyatlari/s1')).toMatchObject({ tutar: 50, kalemler: [{ birimFiyat: 10 }] });
  expect(stored('teklifMaliyetleri/t1')).toMatchObject({ toplam: 20 });
  expect(stored('isMaliyetleri/j1')).toMatchObject({ toplam: 20, isId: 'j1', musteriAd: 'Ece' });
  expect(stored('isler/iptal')?.malzemeler).toEqual([{ ad: 'Vida', birimMaliyet: 0 }]);
  expect(stored('isMaliyetleri/iptal')).toBeUndefined();
  expect(stored('sayimMaliyetleri/c1')).toMatchObject({ farklar: { vida: { tutar: -10 } } });
  expect(await run(true)).toMatchObject({
    hesaplar: [{ kart: 0, hareket: 0, sayim: 0, satinAlma: 0, teklif: 0, is: 0 }],
  });
});
