import { afterEach, beforeEach, expect, test } from 'vitest';
import { type Fields, removed } from '#/model/writes';
import { buildBusiness } from '#cloud/local/demo/buildBusiness';
import { openTestCloud } from '#cloud/local/functions/testCloud';

let cloud: Awaited<ReturnType<typeof openTestCloud>>;
beforeEach(async () => {
  cloud = await openTestCloud(
    buildBusiness({
      owner: 'patron',
      profile: { isletme: true, cikisEsigi: 10_000, mudurIndirimSiniri: 10 },
      team: [
        { userName: 'mudur', name: 'Can', departments: ['mudur'] },
        { userName: 'satis', name: 'Ece', departments: ['satis'] },
        { userName: 'usta1', name: 'Ali', departments: ['usta'] },
        { userName: 'usta2', name: 'Veli', departments: ['usta'] },
        { userName: 'muhasebe', name: 'Su', departments: ['muhasebe'] },
      ],
    }),
  );
});
afterEach(() => expect(cloud.repeatEvents()).resolves.toEqual([]));

/** Writes and gives the messages that came of it: "usta1: Yeni iş (isler)". */
async function newsOf(by: string, path: string, merge: Fields): Promise<string[]> {
  const outbox = () => cloud.messages().map(({ uid, baslik, hedef }) => `${uid}: ${baslik} (${hedef})`);
  const earlier = outbox();
  await cloud.write(by, { path: `users/patron/${path}`, merge });
  const news = outbox();
  for (const message of earlier) news.splice(news.indexOf(message), 1);
  return news.sort();
}

test('a technician hears of his work, the office when it is done', async () => {
  const news = (by: string, fields: Fields) => newsOf(by, 'randevular/r1', fields);
  const zaman = new Date('2027-01-04T07:00:00Z');
  expect(await news('mudur', { tur: 'is', durum: 'bekliyor', zaman, atananUid: 'usta1' })).toEqual([
    'usta1: Yeni iş (isler)',
  ]);
  expect(await news('mudur', { zaman: new Date('2027-01-05T07:00:00Z') })).toEqual([
    'usta1: İşin saati değişti (isler)',
  ]);
  expect(await news('mudur', { aciklama: 'Montaj' })).toEqual([]);
  expect(await news('mudur', { atananUid: 'usta2' })).toEqual([
    'usta1: Bu iş artık sende değil (isler)',
    'usta2: Yeni iş (isler)',
  ]);
  expect(await news('usta2', { durum: 'tamam', kontrol: 'bekliyor' })).toEqual([
    'mudur: İş bitti, son kontrol bekliyor (isler)',
    'patron: İş bitti, son kontrol bekliyor (isler)',
  ]);
  expect(await news('mudur', { kontrol: 'eksik' })).toEqual(['usta2: İşte eksik var (isler)']);
  expect(await news('mudur', { durum: 'iptal' })).toEqual(['usta2: İş iptal edildi (isler)']);
});

test('a seller hears of the meetings that others give him', async () => {
  const news = (by: string, fields: Fields) => newsOf(by, 'randevular/g', fields);
  const zaman = new Date('2027-01-04T07:00:00Z');
  const meeting = { tur: 'gorusme', durum: 'bekliyor', zaman, atananUid: 'satis' };
  expect(await news('mudur', meeting)).toEqual(['satis: Yeni görüşme (takvim)']);
  expect(await news('satis', { durum: 'iptal' })).toEqual([]);

  // Held, it waits for its offer, whoever's customer that is by then.
  await news('satis', { durum: 'basladi' });
  expect(await news('mudur', { atananUid: 'muhasebe' })).toEqual([]);
});

test('nobody outside of the team hears of its work', async () => {
  const zaman = new Date('2027-01-04T07:00:00Z');
  await newsOf('mudur', 'randevular/r1', { tur: 'is', durum: 'bekliyor', zaman, atananUid: 'usta1' });
  await cloud.write('', { path: 'users/patron', update: { 'ekip.usta1': removed } });
  expect(await newsOf('mudur', 'randevular/r1', { zaman: new Date('2027-01-05T07:00:00Z') })).toEqual([]);
  expect(await newsOf('mudur', 'randevular/r1', { atananUid: 'yabanci' })).toEqual([]);
});

test('the depot and the technician speak with each other', async () => {
  const news = (by: string, fields: Fields) => newsOf(by, 'malzemeTalepleri/x', fields);
  // Nobody keeps the depot here, so the manager does.
  expect(await news('usta1', { ad: 'Filtre', durum: 'bekliyor', ustaUid: 'usta1' })).toEqual([
    'mudur: Yeni malzeme talebi (talep)',
  ]);
  expect(await news('mudur', { durum: 'hazir' })).toEqual(['usta1: Malzemen hazır (arac)']);
  expect(await news('mudur', { durum: 'teslim', ustaOnay: 'bekliyor' })).toEqual([
    'usta1: Depo malzemeni teslim etti (arac)',
  ]);
  expect(await news('usta1', { ustaOnay: 'duzeltme' })).toEqual(['mudur: Düzeltme istendi (talep)']);
  expect(await news('mudur', { ustaOnay: 'bekliyor' })).toEqual([
    'usta1: Depo düzeltmeni kabul etmedi (arac)',
  ]);
  const sale = { tur: 'satis', ad: 'Müşteriye teslim', durum: 'bekliyor' };
  expect(await newsOf('usta1', 'malzemeTalepleri/s', sale)).toEqual([
    'mudur: Satılan mal teslim bekliyor (talep)',
  ]);
});

test('where the only one who would see to it has left, the owner hears of it', async () => {
  const left = { 'ekip.mudur.durdu': true, 'ekip.muhasebe.durdu': true, 'ekip.satis.durdu': true };
  // Who lays material out can neither hand it over nor take any in.
  const engineer = { 'ekip.muhendis': { ad: 'Derya', departmanlar: ['muhendis'] } };
  await cloud.write('', { path: 'users/patron', update: { ...left, ...engineer } });
  expect(await newsOf('usta1', 'malzemeTalepleri/x', { durum: 'bekliyor', ustaUid: 'usta1' })).toEqual([
    'patron: Yeni malzeme talebi (talep)',
  ]);
  expect(await newsOf('usta1', 'satinAlmalar/x', { durum: 'onaylandi' })).toEqual([
    'patron: Sipariş verilecek (satinalma)',
  ]);
  expect(await newsOf('usta1', 'satinAlmalar/y', { durum: 'siparis' })).toEqual([
    'patron: Mal gelecek (satinalma)',
  ]);
});

test('only who may approve is asked, and only when no rule has cleared the quote', async () => {
  const quote = {
    hazirlayanUid: 'satis',
    onay: 'bekliyor',
    durum: 'taslak',
    malzemeler: [{ miktar: 1, birimFiyat: 1000 }],
    no: 1,
  };
  const asked = (uid: string, id: string) => `${uid}: Onay bekleyen teklif (teklif:${id})`;
  expect(await newsOf('satis', 'teklifler/a', { ...quote, indirim: 100 })).toEqual([
    asked('mudur', 'a'),
    asked('patron', 'a'),
  ]);
  expect(await newsOf('satis', 'teklifler/b', { ...quote, indirim: 101 })).toEqual([asked('patron', 'b')]);
  expect(await newsOf('patron', 'teklifler/b', { onay: 'onaylandi' })).toEqual([
    'satis: Teklifin onaylandı (teklif:b)',
  ]);
  expect(await newsOf('satis', 'teklifler/b', { durum: 'kabul' })).toEqual([
    'mudur: Satış iş günü bekliyor (takvim)',
    'patron: Satış iş günü bekliyor (takvim)',
  ]);
  await newsOf('', 'musteriLinkleri/b', { cevap: '' });
  const answered = (cevapTarihi: string) =>
    newsOf('', 'musteriLinkleri/b', { cevap: 'ara', cevapTarihi: new Date(cevapTarihi) });
  const news = ['patron: Müşteriden yanıt var (teklif:b)', 'satis: Müşteriden yanıt var (teklif:b)'];
  expect(await answered('2026-12-28T09:00:00Z')).toEqual(news);
  // Pressed twice, it is told once; on another day he still waits for the call.
  expect(await answered('2026-12-28T09:01:00Z')).toEqual([]);
  expect(await answered('2026-12-30T09:00:00Z')).toEqual(news);

  await cloud.write('', { path: 'users/patron', update: { onayEsigi: 5000 } });
  expect(await newsOf('satis', 'teklifler/c', quote)).toEqual([]);
});

test('the owner hears of large payments by others, once', async () => {
  const large = { gider: true, tutar: 10_000, kategori: 'Toptancı ödemesi' };
  const root = 'users/patron';
  await cloud.write(
    'muhasebe',
    { path: `${root}/kasa/k1`, set: large },
    { path: `${root}/tedarikciHareketleri/h1`, set: { tur: 'odeme', tutar: 10_000, kasaId: 'k1' } },
  );
  expect(cloud.messages()).toEqual([{ uid: 'patron', baslik: 'Büyük ödeme', hedef: 'bugun' }]);
  expect(await newsOf('muhasebe', 'kasa/k2', { ...large, tutar: 9_999 })).toEqual([]);
  expect(await newsOf('patron', 'kasa/k3', large)).toEqual([]);
});

test('who pays hears that the money never came', async () => {
  const payment = { kisiUid: 'usta1', tur: 'odeme', onay: 'bekliyor' };
  expect(await newsOf('muhasebe', 'personelHareketleri/x', payment)).toHaveLength(1);
  expect(await newsOf('usta1', 'personelHareketleri/x', { onay: 'itiraz' })).toEqual([
    'muhasebe: Elden ödeme alınmadı (cari)',
    'patron: Elden ödeme alınmadı (cari)',
  ]);
  expect(await newsOf('muhasebe', 'personelHareketleri/x', { iptal: true })).toEqual([]);
});

test.each<[string, string, Fields, string[]]>([
  ['muhasebe', 'tedarikciler/x', { ad: 'Isı' }, ['patron: Yeni toptancı (bugun)']],
  ['muhasebe', 'kasa/x', { kaynak: 'sayim', tutar: 5 }, ['patron: Kasa sayımında fark (bugun)']],
  ['satis', 'stok/x', { onay: 'bekliyor' }, ['muhasebe: Yeni ürünün fiyatını yaz (bugun)']],
  ['patron', 'personelHareketleri/x', { kisiUid: 'usta1' }, ['usta1: Cari hesabına kayıt girildi (cari)']],
  ['patron', 'personelHareketleri/y', { kisiUid: 'k_1' }, []],
  [
    'satis',
    'nakitTeslimleri/x',
    { kisiUid: 'satis', tutar: 5, durum: 'bekliyor' },
    ['muhasebe: Nakit teslimi onay bekliyor (kasa)', 'patron: Nakit teslimi onay bekliyor (kasa)'],
  ],
  [
    'muhasebe',
    'nakitTeslimleri/devir',
    { kisiUid: 'satis', tutar: 5, alinanTutar: 5, durum: 'onaylandi' },
    ['satis: Nakit teslimin yanıtlandı (cari)'],
  ],
  [
    'satis',
    'satinAlmalar/x',
    { durum: 'onayda' },
    ['mudur: Satın alma onayı bekliyor (satinalma)', 'patron: Satın alma onayı bekliyor (satinalma)'],
  ],
])('%s writes %s %o', async (by, path, fields, expected) => {
  expect(await newsOf(by, path, fields)).toEqual(expected);
});
