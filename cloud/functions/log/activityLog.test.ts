import { beforeEach, expect, onTestFinished, test, vi } from 'vitest';
import { type Fields, plus, serverTime } from '#/model/writes';
import { staffDepartments } from '#cloud/functions/account/staffDepartments';
import { staffPassword } from '#cloud/functions/account/staffPassword';
import { activityLog } from '#cloud/functions/log/activityLog';
import { followStockCard } from '#cloud/functions/stock/followStockCard';
import { buildBusiness } from '#cloud/local/demo/buildBusiness';
import { openTestCloud } from '#cloud/local/functions/testCloud';

const seen = new Date('2026-03-13T06:00:00Z');
const team = [{ userName: 'ece', name: 'Işıl Kaya', departments: ['satis' as const] }];
const business = {
  owner: 'patron',
  profile: { isletme: true, yetkiliAdi: 'Ada' },
  team,
  documents: {
    'musteriler/m1': { ad: 'Ayşe Işık' },
    'stok/vida': { ad: 'Vida' },
    'stokFiyatlari/vida': { satisFiyati: 10 },
    'stokMaliyetleri/vida': { alisFiyati: 5 },
    'tedarikciler/isi': { ad: 'Isı Deposu', vkn: '1' },
  },
};
let cloud: Awaited<ReturnType<typeof openTestCloud>>;
beforeEach(async () => {
  cloud = await openTestCloud(buildBusiness(business), { triggers: [...activityLog, followStockCard] });
});
const log = () =>
  cloud
    .documentsIn('islemGecmisi')
    .map(({ tur, olay, yazi }) => `${tur} ${olay}: ${yazi}`.replaceAll('\u00a0', ' '));

const quote = {
  no: 42,
  iscilik: 12500,
  musteriId: 'm1',
  musteriAd: 'Ayşe',
  durum: 'taslak',
  onay: 'bekliyor',
};
const visit = { tur: 'is', durum: 'bekliyor', zaman: seen, atananUid: null, aciklama: 'Kombi montajı' };
const request = { tur: 'liste', kalemler: [{ ad: 'Filtre' }, { ad: 'Vana' }] };
test.each<[string, Fields, Fields[], string[]]>([
  [
    'teklifler/t1',
    quote,
    [
      { onay: 'onaylandi' },
      { durum: 'kabul', odenen: 5 },
      { odenen: 9 },
      { faturaNo: 'F1', faturaKdv: 2500 },
      { faturaNo: '', faturaKdv: 0 },
      { durum: 'iptal', iptalSebep: 'Vazgeçti' },
    ],
    [
      'teklif teklif.yeni: T-0042 teklifi hazırlandı · 12.500 ₺',
      'teklif teklif.onay: T-0042 teklifi onaylandı · 12.500 ₺',
      'teklif teklif.kabul: T-0042 teklifi kabul edildi · 12.500 ₺',
      'odeme odeme.kayitsiz: 5 ₺ alındı sayıldı; ödeme kaydı yok',
      'odeme odeme.kayitsiz: 4 ₺ alındı sayıldı; ödeme kaydı yok',
      'teklif teklif.kapanis: T-0042 teklifi kapatıldı · fatura F1',
      'teklif teklif.kdv: T-0042 teklifi için müşterinin borcundaki KDV 0 ₺ → 2.500 ₺',
      'teklif teklif.kdv: T-0042 teklifi için müşterinin borcundaki KDV 2.500 ₺ → 0 ₺',
      'teklif teklif.iptal: T-0042 teklifi iptal edildi: Vazgeçti',
    ],
  ],
  [
    'isler/i1',
    { iscilik: 1640 },
    [{ iscilik: 40 }, { cari: true, iscilik: 50 }, { iscilik: 0, iptal: true, iptalSebep: 'Yanlış' }],
    [
      'is is.kayit: İş kaydı yazıldı · 1.640 ₺',
      'is is.tutar: İş kaydı tutarı 1.640 ₺ → 40 ₺',
      'is is.tutar: Borç tutarı 40 ₺ → 50 ₺',
      'is is.tutar: Borç tutarı 50 ₺ → 0 ₺',
      'is is.kayitIptal: Borç iptal edildi: Yanlış',
    ],
  ],
  [
    'randevular/r1',
    visit,
    [
      { atananUid: 'ali', atananAd: 'Ali' },
      { durum: 'tamam', kontrol: 'bekliyor' },
      { kontrol: 'tamam' },
      { tutar: 'yok' },
    ],
    [
      'is is.yeni: İş verildi · 13 Mart 09:00',
      'is is.atama: İş verildi: Ali · 13 Mart 09:00',
      'is is.bitti: İş bitti: Kombi montajı',
      'is is.kontrol: Son kontrol yapıldı',
      'is is.ucretsiz: Müşteriden tutar alınmayacağı yazıldı',
    ],
  ],
  [
    'randevular/g1',
    { ...visit, tur: 'gorusme' },
    [{ durum: 'basladi' }, { durum: 'tamam' }],
    ['gorusme gorusme.yeni: Görüşme verildi · 13 Mart 09:00', 'gorusme gorusme.yapildi: Görüşme yapıldı'],
  ],
  [
    'malzemeTalepleri/x',
    request,
    [{ durum: 'teslim', ustaOnay: 'bekliyor' }, { ustaOnay: 'duzeltme' }],
    [
      'malzeme malzeme.istek: Malzeme istendi: Filtre, Vana',
      'malzeme malzeme.teslim: Malzeme teslim edildi: Filtre, Vana',
      'malzeme malzeme.duzeltme: Teslimde düzeltme istendi: Filtre, Vana',
    ],
  ],
  [
    'malzemeTalepleri/m',
    {
      tur: 'kabul',
      faturaNo: 'GIB1',
      kalemler: [
        { ad: 'Vana', birim: 'adet', miktar: 10 },
        { ad: 'Boru', birim: 'metre', miktar: 2 },
      ],
    },
    [
      {
        durum: 'teslim',
        alinan: [
          { ad: 'Vana', birim: 'adet', miktar: 9 },
          { ad: 'Boru', birim: 'metre', miktar: 2 },
        ],
      },
    ],
    [
      'malzeme malzeme.teslim: Toptancının malı teslim alındı: Vana, Boru',
      'toptanci satinalma.fark: Fatura GIB1: Vana 1 adet eksik',
    ],
  ],
  [
    'kasa/k1',
    { gider: true, tutar: 15000, aciklama: 'Kira' },
    [{ iptal: true, iptalSebep: 'Yanlış' }],
    [
      'kasa kasa.yazildi: Kira 15.000 ₺ gider yazıldı',
      'kasa kasa.iptal: Kira 15.000 ₺ gider yazıldı · iptal edildi: Yanlış',
    ],
  ],
  ['kasa/k2', { gider: true, tutar: 9, kaynak: 'personel' }, [], []],
  [
    'kasa/sayim_1',
    { gider: true, tutar: 500, kaynak: 'sayim' },
    [{ iptal: true, iptalSebep: 'Fişi bulundu' }],
    [
      'kasa kasa.sayim: Kasa sayımında 500 ₺ eksik çıktı',
      'kasa kasa.iptal: Kasa sayımında 500 ₺ eksik çıktı · iptal edildi: Fişi bulundu',
    ],
  ],
  [
    'personelHareketleri/p1',
    { kisiAd: 'Ali Demir', tur: 'avans', tutar: 1500 },
    [],
    ['personel personel.yazildi: Ali Demir: 1.500 ₺ avans'],
  ],
  [
    'tedarikciHareketleri/h1',
    { tur: 'odeme', tutar: 300, tedarikciId: 'isi' },
    [],
    ['toptanci toptanci.odeme.yazildi: Isı Deposu: 300 ₺ ödendi'],
  ],
])('%s tells each of its steps once', async (path, first, changes, lines) => {
  const full = `users/patron/${path}`;
  await cloud.write('ece', { path: full, set: first });
  for (const update of changes) await cloud.write('ece', { path: full, update });
  expect(log()).toEqual(lines);
  expect(await cloud.repeatEvents()).toEqual([]);
  for (const entry of cloud.documentsIn('islemGecmisi')) {
    expect(entry).toMatchObject({ isletmeUid: 'patron', yapanUid: 'ece', yapanAd: 'Işıl Kaya' });
  }
});

test('money that counts as taken without a payment is told, and nobody is accused for older records', async () => {
  const root = 'users/patron';
  const pay = (id: string, tutar: number, isId: string, odenen: Fields[string]) => [
    { path: `${root}/tahsilatlar/${id}`, set: { isId, tutar, yontem: 'Nakit' } },
    { path: `${root}/isler/${isId}`, merge: { odenen } },
  ];
  const told = () => log().filter((line) => line.includes('kayitsiz'));
  // Its older payments are missing, and one was taken back.
  await cloud.write('', { path: `${root}/isler/old`, set: { iscilik: 900, odenen: 300 } });
  await cloud.write('ece', ...pay('p1', 200, 'old', plus(200)));
  await cloud.write('', { path: `${root}/tahsilatlar/p1`, update: { iptal: true } });
  await cloud.write('ece', ...pay('p2', 250, 'old', plus(250)));
  // Paid at once, and in two parts that a phone sent together.
  await cloud.write('ece', ...pay('p3', 70, 'new', 70));
  await cloud.write('ece', ...pay('p4', 10, 'new', plus(10)), ...pay('p5', 20, 'new', plus(20)));
  expect(told()).toEqual([]);

  await cloud.write('ece', { path: `${root}/isler/new`, update: { odenen: plus(5678) } });
  await cloud.write('ece', {
    path: `${root}/isler/paid`,
    set: { iscilik: 500, odenen: 500, musteriId: 'm1' },
  });
  await cloud.write('ece', { path: `${root}/isler/new`, update: { odenen: 0 } });
  expect(told()).toEqual([
    'odeme odeme.kayitsiz: 5.678 ₺ alındı sayıldı; ödeme kaydı yok',
    'odeme odeme.kayitsiz: 500 ₺ alındı sayıldı; ödeme kaydı yok',
  ]);
  expect(cloud.documentsIn('islemGecmisi').at(-1)).toMatchObject({ musteriAd: 'Ayşe Işık', yapanUid: 'ece' });
  expect(await cloud.repeatEvents()).toEqual([]);
});

test('changed prices are told, purchase prices without a figure, and not when goods came in', async () => {
  const root = 'users/patron';
  await cloud.write('patron', { path: `${root}/stokFiyatlari/vida`, merge: { satisFiyati: 12 } });
  await cloud.write('patron', { path: `${root}/stokMaliyetleri/vida`, merge: { alisFiyati: 6 } });
  // What lies there is given the new price in the same moment.
  const slip = { path: `${root}/stokMaliyetleri/vida`, merge: { alisFiyati: 60 } };
  const correction = { stokId: 'vida', tur: 'maliyet', tarih: serverTime };
  await cloud.write('patron', slip, { path: `${root}/stokHareketleri/d`, set: correction });
  const received = { path: `${root}/stok/vida`, update: { miktar: 5, sonHareket: { an: serverTime } } };
  await cloud.write('patron', received, { path: `${root}/stokMaliyetleri/vida`, merge: { alisFiyati: 7 } });
  const invoice = { path: `${root}/alisFaturalari/f1`, set: { olusturma: serverTime } };
  await cloud.write('patron', invoice, { path: `${root}/stokMaliyetleri/vida`, merge: { alisFiyati: 8 } });
  await cloud.write('patron', { path: `${root}/stok/vida`, update: { aktif: false } });
  await cloud.write('patron', { path: `${root}/tedarikciler/isi`, update: { vkn: '2' } });
  expect(log()).toEqual([
    'stok stok.fiyat: Vida satış fiyatı 10 ₺ → 12 ₺',
    'stok stok.fiyat: Vida alış fiyatı değişti',
    'stok stok.fiyat: Vida alış fiyatı değişti',
    'stok stok.arsiv: Vida arşive alındı',
    'toptanci toptanci.vkn: Isı Deposu: vergi numarası 1 → 2',
  ]);
  expect(cloud.documentsIn('islemGecmisi')[0]).toMatchObject({ yapanAd: 'Ada (patron)' });

  // An event that comes a minute late finds newer goods and invoices.
  vi.useFakeTimers({ toFake: ['Date'], now: Date.now() + 60_000 });
  onTestFinished(() => void vi.useRealTimers());
  await cloud.write('patron', received, {
    path: `${root}/alisFaturalari/f2`,
    set: { olusturma: serverTime },
  });
  expect(await cloud.repeatEvents()).toEqual([]);
});

test('the team’s sign-ins, and what was deleted', async () => {
  await cloud.call(staffDepartments, 'patron', { uid: 'ece', departmanlar: ['satis', 'muhasebe'] });
  await cloud.call(staffPassword, 'patron', { uid: 'ece' });
  await cloud.write('patron', { path: 'users/patron/musteriler/m1', delete: true });
  // What the server does by itself stands in nobody's name.
  await cloud.write(
    '',
    { path: 'users/patron/musteriler/m2', set: {} },
    { path: 'users/patron/isler/i', set: {} },
  );
  expect(log()).toEqual([
    'ekip ekip.departman: Işıl Kaya: departman Satış, Muhasebe',
    'ekip ekip.sifre: Işıl Kaya: şifre yenilendi',
    'silme silme.musteriler: Müşteri silindi',
  ]);
  expect(cloud.documentsIn('islemGecmisi').at(-1)).toMatchObject({ musteriId: 'm1', musteriAd: 'Ayşe Işık' });
});

test('what an administrator does in an account never stands in its owner’s name', async () => {
  await cloud.write('', { path: 'users/yonetici', set: { rol: 'admin' } });
  await cloud.write('yonetici', { path: 'users/patron/musteriler/m1', delete: true });
  expect(cloud.documentsIn('islemGecmisi')).toEqual([
    expect.objectContaining({ yapanUid: 'yonetici', yapanAd: 'Ortafel yönetimi' }),
  ]);
});
