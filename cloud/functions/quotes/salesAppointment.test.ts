import { beforeEach, expect, test } from 'vitest';
import { salesAppointment } from '#cloud/functions/quotes/salesAppointment';
import { buildBusiness } from '#cloud/local/demo/buildBusiness';
import { openTestCloud } from '#cloud/local/functions/testCloud';

const sold = (ad: string, miktar: number, stokId: string | null = null) => ({
  ad,
  miktar,
  birim: 'metre',
  stokId,
});
const quote = {
  hazirlayanUid: 'ece',
  durum: 'kabul',
  randevuId: null,
  musteriId: 'm1',
  cihazId: 'c1',
  cihazBaslik: 'Klima',
  malzemeler: [sold('Kablo', 20, 'kablo'), sold('Boru', 7.5, 'boru'), sold('Kanal', 4)],
};
let cloud: Awaited<ReturnType<typeof openTestCloud>>;
beforeEach(async () => {
  cloud = await openTestCloud(
    buildBusiness({
      owner: 'patron',
      profile: { isletme: true },
      team: [
        { userName: 'ece', name: 'Ece Ak', departments: ['satis'], givesAppointments: true },
        { userName: 'can', name: 'Can Su', departments: ['satis'] },
        { userName: 'usta', name: 'Ali Demir', departments: ['usta'] },
        { userName: 'ayrilan', name: 'Cem Er', departments: ['usta'] },
      ],
      documents: {
        'musteriler/m1': { ad: 'Ayşe Işık', tel: '0555', adres: 'Kadıköy', not: 'Geç öder', arsiv: true },
        'musteriLinkleri/t1': { cevap: 'kabul', cevapNotu: 'Hafta içi evdeyim' },
        'randevular/g1': { tur: 'gorusme', kesifNotu: 'Baca dar' },
        'cihazlar/c1': { musteriId: 'm1' },
        'kontrolListeleri/k1': { ad: 'Devreye alma', maddeler: [{ baslik: 'Gaz kaçağı yok' }] },
        'teklifler/t1': { ...quote, gorusmeId: 'g1' },
        'teklifler/gonderildi': { ...quote, durum: 'gonderildi' },
        'teklifler/planli': { ...quote, randevuId: 'baska' },
        'teklifler/baskasi': { ...quote, hazirlayanUid: 'can' },
      },
    }),
    { triggers: [] },
  );
  await cloud.write('', { path: 'users/patron', update: { 'ekip.ayrilan.durdu': true } });
});
const day = Date.UTC(2027, 0, 4, 7);
const give = (uid: string, changes: object = {}) =>
  cloud.call(salesAppointment, uid, {
    teklifId: 't1',
    randevuId: 'r1',
    zaman: day,
    sure: 0,
    aciklama: ' Montaj ',
    atananUid: 'usta',
    oncelik: 'normal',
    sozSaat: 4,
    kontrolListesi: 'k1',
    malzemeListesi: [
      { ad: 'Boru', stokId: 'boru' },
      { ad: 'Kanal', stokId: 'kanal' },
      { ad: 'Altın', stokId: null },
    ],
    ...changes,
  });

test('appointment, depot list and sale are written together, once, and an archived customer is back', async () => {
  expect(await give('ece')).toEqual({ atananAd: 'Ali Demir', kalem: 2 });
  const stored = (path: string) => cloud.stored(`users/patron/${path}`);
  const visit = stored('randevular/r1')!;
  expect(visit).toMatchObject({
    musteriAd: 'Ayşe Işık',
    musteriAdres: 'Kadıköy',
    satisciUid: 'ece',
    atananUid: 'usta',
    sure: 60,
    aciklama: 'Montaj',
    durum: 'bekliyor',
    teklifId: 't1',
    kesifNotu: 'Baca dar\nMüşteri yazdı: Hafta içi evdeyim',
    kontrolListesi: { id: 'k1', ad: 'Devreye alma', maddeler: [{ baslik: 'Gaz kaçağı yok', tur: 'onay' }] },
  });
  // A former version hasn't told him who reads the note.
  expect(visit).not.toHaveProperty('musteriNot');
  expect(stored(`malzemeTalepleri/${visit.malzemeTalepId}`)).toMatchObject({
    tur: 'liste',
    ad: 'Malzeme listesi',
    adet: 2,
    kalemler: [
      { ad: 'Boru', miktar: 7.5, birim: 'metre', stokId: 'boru' },
      { ad: 'Kanal', miktar: 4, birim: 'metre', stokId: 'kanal' },
    ],
    randevuId: 'r1',
    ustaUid: 'usta',
    isAdi: 'Montaj',
    gonderenAd: 'Ece Ak',
    durum: 'bekliyor',
  });
  expect(stored('teklifler/t1')?.randevuId).toBe('r1');
  expect(stored('musteriler/m1')).not.toHaveProperty('arsiv');

  const before = cloud.store.time;
  expect(await give('ece')).toEqual({ atananAd: 'Ali Demir', kalem: 2 });
  expect(cloud.store.time).toBe(before);
  await expect(give('ece', { randevuId: 'r2' })).rejects.toThrow('Bu satışın randevusu var.');
});

test.each([
  ['can', {}, 'Randevuyu planlama ya da patron verir.'],
  ['patron', {}, 'Randevuyu planlama ya da patron verir.'],
  ['ece', { teklifId: 'baskasi' }, 'yetkin yok'],
  ['ece', { teklifId: 'gonderildi' }, 'Teklif henüz kabul edilmedi.'],
  ['ece', { teklifId: 'planli' }, 'Bu satışın randevusu var.'],
  ['ece', { atananUid: 'yabanci' }, 'Seçilen usta ekipte görünmüyor.'],
  ['ece', { atananUid: 'ayrilan' }, 'Seçilen usta ekipte görünmüyor.'],
])('%s is refused (%o)', async (uid, changes, message) => {
  await expect(give(uid, changes)).rejects.toThrow(message);
  expect(cloud.documentsIn('users/patron/randevular')).toHaveLength(1);
});
