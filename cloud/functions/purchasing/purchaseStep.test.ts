/*
 * Plays purchases through `purchaseStep` in a test cloud, from the request over approval, order
 * and delivery to closing, and checks the answers, the stored records and the log. `step` calls
 * one step as a given user, `open` makes a request for screws, and `order` reads the stored
 * purchase back. Many steps are sent twice, as a phone might do, and must then change nothing
 * more. The sums follow from the stock, prices and approval limit set up before each test.
 */
import { afterEach, beforeEach, expect, test } from 'vitest';
import type { Fields } from '#/model/writes';
import { purchaseStep } from '#cloud/functions/purchasing/purchaseStep';
import { buildBusiness } from '#cloud/local/demo/buildBusiness';
import { openTestCloud } from '#cloud/local/functions/testCloud';

const root = 'users/patron';
let cloud: Awaited<ReturnType<typeof openTestCloud>>;
beforeEach(async () => {
  // Requests over 5,000 need approval: 20 screws at 600 are 12,000, while 8 are 4,800. Boru has
  // its price on the card itself and no wholesaler, unlike Vida. The old SP-0006 makes SP-0007 the
  // next order number.
  cloud = await openTestCloud(
    buildBusiness({
      owner: 'patron',
      profile: { isletme: true, satinAlmaEsigi: 5000 },
      team: [
        { userName: 'mudur', name: 'Ece', departments: ['mudur'] },
        { userName: 'depo', name: 'Can', departments: ['depo'] },
        { userName: 'muhasebe', name: 'Su', departments: ['muhasebe'] },
        { userName: 'satis', name: 'Ali', departments: ['satis'] },
      ],
      documents: {
        'tedarikciler/isi': { ad: 'Isı Deposu', tel: '0216' },
        'tedarikciler/ak': { ad: 'Ak Klima' },
        'stok/vida': { ad: 'Vida', birim: 'adet', tedarikciId: 'isi', miktar: 2 },
        'stokMaliyetleri/vida': { alisFiyati: 600, ortalamaMaliyet: 500 },
        'stok/boru': { ad: 'Boru', birim: 'metre', alisFiyati: 10, miktar: 4 },
        'satinAlmalar/eski': { siparisNo: 'SP-0006' },
      },
    }),
  );
});
// After every test the events are delivered once more, and nothing may come of it: triggers can
// run twice for one event.
afterEach(() => expect(cloud.repeatEvents()).resolves.toEqual([]));
const step = (uid: string, islem: string, data: Fields = {}) =>
  cloud.call(purchaseStep, uid, { islem, ...data });
const order = (id: string) => cloud.stored(`${root}/satinAlmalar/${id}`)!;
/**
 * `more` is spread last, so it can replace the list of goods as well as add fields.
 */
const open = async (uid: string, miktar = 20, more: Fields = {}): Promise<Fields & { id: string }> => {
  const answer = await step(uid, 'olustur', { kalemler: [{ stokId: 'vida', miktar }], ...more });
  return { ...answer, id: (answer.ids as string[])[0]! };
};

test('from the request to the last piece', async () => {
  // The warehouse gets no amount in its answer, as it may not see prices.
  const { id, durum, tutar } = await open('depo', 20, { istekId: 'i1' });
  expect([durum, tutar]).toEqual(['onayda', undefined]);
  // The same `istekId` finds the first request again and makes no second one.
  expect((await open('depo', 20, { istekId: 'i1' })).id).toBe(id);
  // The purchase itself, which the warehouse can read, holds zeros; the real prices lie in a
  // record apart.
  expect(order(id)).toMatchObject({ tedarikciAd: 'Isı Deposu', tutar: 0, kalemler: [{ birimFiyat: 0 }] });
  expect(cloud.stored(`${root}/satinAlmaFiyatlari/${id}`)).toMatchObject({ tutar: 12_000 });

  for (let time = 0; time < 2; time++) await step('mudur', 'onayla', { id });
  // Refused before a number is taken, so the next order is still SP-0007.
  await expect(step('muhasebe', 'siparis', { id, tedarikciId: 'yok' })).rejects.toThrow(
    'Toptancı bulunamadı.',
  );
  // The second call finds the order already placed with this wholesaler and returns its number
  // without taking another.
  for (let time = 0; time < 2; time++) {
    const placed = await step('muhasebe', 'siparis', { id, tedarikciId: 'isi', beklenenTarih: '2027-01-04' });
    expect(placed).toEqual({ siparisNo: 'SP-0007' });
  }
  // Another wholesaler makes it a new wish and not a repeat, and the request is no longer at the
  // approved step.
  await expect(step('mudur', 'siparis', { id, tedarikciId: 'ak' })).rejects.toThrow('sayfayı yenile');

  // Both calls carry `istekId` i2, so the delivery is counted once. The damaged piece is one of
  // the 18, not a further one.
  const first = { id, gelenler: [{ gelen: 18, hasarli: 1 }], kabulSayisi: 0, istekId: 'i2' };
  for (let time = 0; time < 2; time++) {
    expect(await step('depo', 'kabul', first)).toEqual({
      durum: 'kismen',
      farklar: ['Vida: 1 adet hasarlı', 'Vida: 2 adet eksik'],
    });
  }
  // 2 + 18 = 20; a second count would give 38.
  expect(cloud.stored(`${root}/stok/vida`)?.miktar).toBe(20);
  // 2 at 500 and 18 at 600
  expect(cloud.stored(`${root}/stokMaliyetleri/vida`)?.ortalamaMaliyet).toBe(590);
  await expect(step('muhasebe', 'iptal', { id, sebep: 'x' })).rejects.toThrow('Mal gelmeye başlamış');

  // Somebody else had counted the same delivery.
  await expect(step('mudur', 'kabul', { ...first, istekId: 'i3' })).rejects.toThrow('sayfayı yenile');
  // 18 + 3 = 21 of the 20 ordered, so one is too many and the order is complete.
  const second = await step('depo', 'kabul', { id, gelenler: [{ gelen: 3, hasarli: 0 }], kabulSayisi: 1 });
  expect(second).toEqual({ durum: 'tamam', farklar: ['Vida: 1 adet fazla geldi'] });
  expect(order(id)).toMatchObject({ durum: 'tamam', kalemler: [{ gelen: 21, hasarli: 1 }] });
  // The 2 missing after the first delivery came later, so they never reach the log. The entries
  // are sorted because their order isn't what is tested.
  const log = cloud.documentsIn('islemGecmisi').filter((entry) => entry.olay === 'satinalma.fark');
  expect(log.map((entry) => entry.yazi).sort()).toEqual([
    'SP-0007: Vida 1 adet fazla geldi',
    'SP-0007: Vida 1 adet hasarlı',
  ]);
});

test('one request for each wholesaler; small ones and the owner’s need no approval', async () => {
  // The line with quantity 0 is dropped. The owner's typed price counts for the screws and the
  // card's for the pipe: 20 × 1 + 2.5 × 10 = 45.
  const kalemler = [
    { stokId: 'vida', miktar: 20, birimFiyat: 1 },
    { stokId: 'boru', miktar: 2.5 },
    { stokId: 'boru', miktar: 0 },
  ];
  const answer = await step('patron', 'olustur', { kalemler, toptanciyaAyir: true });
  expect(answer).toMatchObject({ durum: 'onaylandi', tutar: 45 });
  const goods = (answer.ids as string[]).map((id) => order(id).kalemler);
  expect(goods).toMatchObject([[{ ad: 'Vida' }], [{ ad: 'Boru' }]]);
  // Only who may see prices can type one.
  expect(await step('depo', 'olustur', { kalemler })).toMatchObject({ durum: 'onayda' });
  // 8 × 600 = 4,800 stays under the limit.
  expect(await open('depo', 8)).toMatchObject({ durum: 'onaylandi' });

  // What was never bought counts at its selling price, and goes on having none of its own.
  await cloud.write('patron', { path: `${root}/stok/klima`, set: { ad: 'Klima', satisFiyati: 3000 } });
  // 2 × 3,000 = 6,000 is over the limit, though the stored price remains 0.
  const unknown = await step('depo', 'olustur', { kalemler: [{ stokId: 'klima', miktar: 2 }] });
  expect(unknown).toMatchObject({ durum: 'onayda' });
  const prices = cloud.stored(`${root}/satinAlmaFiyatlari/${(unknown.ids as string[])[0]}`);
  expect(prices).toMatchObject({ tutar: 0, kalemler: [{ birimFiyat: 0 }] });
});

test('a dearer price counts from the order on, and nobody is said to have changed it', async () => {
  const price = (card: string) => cloud.stored(`${root}/stokMaliyetleri/${card}`)?.alisFiyati;
  const orderAt = async (vida: number, boru: number) => {
    const kalemler = [
      { stokId: 'vida', miktar: 1, birimFiyat: vida },
      { stokId: 'boru', miktar: 1, birimFiyat: boru },
    ];
    const { ids } = await step('patron', 'olustur', { kalemler });
    // Read after the request is made but before it is ordered: a request alone must not change a
    // price.
    const before = [price('vida'), price('boru')];
    for (const id of ids as string[]) await step('muhasebe', 'siparis', { id, tedarikciId: 'isi' });
    return [before, [price('vida'), price('boru')]];
  };
  // 700 is dearer than 600 and is taken over. 9 is below the 10 on Boru's card, so no cost record
  // is written for it.
  expect(await orderAt(700, 9)).toEqual([
    [600, undefined],
    [700, undefined],
  ]);
  // Now 650 is the lower one and waits for its invoice, while 12 exceeds 10.
  expect(await orderAt(650, 12)).toEqual([
    [700, undefined],
    [700, 12],
  ]);
  expect(cloud.documentsIn('islemGecmisi')).toEqual([]);
  // What lies there cost what the card itself said before.
  expect(cloud.stored(`${root}/stokMaliyetleri/boru`)?.ortalamaMaliyet).toBe(10);

  // Asked for by the piece, and counted by the metre since.
  const { id } = await open('patron', 1, { kalemler: [{ stokId: 'vida', miktar: 1, birimFiyat: 900 }] });
  // 900 would be dearer than 700, but it is a price per piece and the card now counts metres, so
  // it must not be taken over.
  await cloud.write('patron', { path: `${root}/stok/vida`, update: { birim: 'metre' } });
  await step('patron', 'siparis', { id, tedarikciId: 'isi' });
  expect(price('vida')).toBe(700);
});

test('what the card counts by another unit than its order costs what the card says', async () => {
  const { id } = await open('patron', 18);
  await step('patron', 'siparis', { id, tedarikciId: 'isi' });
  await cloud.write('patron', { path: `${root}/stok/vida`, update: { birim: 'metre' } });
  // The card now says 150 for a metre, while the order still says 600 for a piece. Taking the
  // order's price would make the average (2 × 150 + 18 × 600) / 20 = 555.
  const costs = { alisFiyati: 150, ortalamaMaliyet: 150 };
  await cloud.write('patron', { path: `${root}/stokMaliyetleri/vida`, update: costs });
  await step('patron', 'kabul', { id, gelenler: [{ gelen: 18, hasarli: 0 }] });
  expect(cloud.stored(`${root}/stokMaliyetleri/vida`)?.ortalamaMaliyet).toBe(150);
});

test('what is missing may be given up', async () => {
  const { id } = await open('patron', 5);
  await step('patron', 'siparis', { id, tedarikciId: 'isi' });
  await step('patron', 'kabul', { id, gelenler: [{ gelen: 3, hasarli: 0 }] });
  // Closing again is accepted and must not log the 2 missing pieces a second time.
  for (let time = 0; time < 2; time++) await step('muhasebe', 'kapat', { id });
  expect(order(id)).toMatchObject({ durum: 'tamam', eksikKapandi: true, kapatanAd: 'Su' });
  expect(cloud.documentsIn('islemGecmisi').map((entry) => entry.yazi)).toEqual([
    'SP-0007: Vida 2 adet eksik',
  ]);
});

test('an order with its invoice is closed, not cancelled: what never came is not to be paid', async () => {
  const { id } = await open('patron', 5);
  await step('patron', 'siparis', { id, tedarikciId: 'isi' });
  // With neither a delivery nor an invoice there is nothing to close; such an order can be
  // cancelled.
  await expect(step('muhasebe', 'kapat', { id })).rejects.toThrow('sayfayı yenile');
  const kalemler = [{ ad: 'Vida', stokId: 'vida', birim: 'adet', miktar: 5, birimFiyat: 600 }];
  const invoice = `${root}/alisFaturalari/f1`;
  await cloud.write('muhasebe', { path: invoice, set: { siparisId: id, kalemler } });
  await expect(step('muhasebe', 'iptal', { id, sebep: 'x' })).rejects.toThrow('siparişi eksikle kapat');
  await step('muhasebe', 'kapat', { id });
  // None of the 5 billed pieces came: 5 × 600 = 3,000, and with 20% VAT 3,600.
  expect(cloud.stored(invoice)).toMatchObject({ durum: 'alindi', eksikTutar: 3600 });
});

test('who may do what, and when', async () => {
  // 12,000 is over the limit, so the request waits for approval, and the refusals below must leave
  // it there.
  const { id } = await open('mudur');
  // User, step, data and a part of the expected message. Some are refused for the person, some for
  // the data and some because the request isn't at that step.
  const refused: [string, string, Fields, string][] = [
    ['satis', 'olustur', {}, 'yetkin yok'],
    ['depo', 'olustur', { kalemler: [] }, 'En az bir ürün ve miktar yaz.'],
    ['mudur', 'onayla', { id }, 'Kendi talebini onaylayamazsın.'],
    ['muhasebe', 'onayla', { id }, 'yetkin yok'],
    ['muhasebe', 'siparis', { id, tedarikciId: 'isi' }, 'Talep bu adımda değil'],
    ['depo', 'siparis', { id, tedarikciId: 'isi' }, 'yetkin yok'],
    ['depo', 'iptal', { id, sebep: 'x' }, 'yetkin yok'],
    ['mudur', 'iptal', { id, sebep: ' ' }, 'İptal sebebini yaz.'],
    ['muhasebe', 'kabul', { id, gelenler: [] }, 'yetkin yok'],
    ['depo', 'kabul', { id, gelenler: [] }, 'Talep bu adımda değil'],
    ['depo', 'kapat', { id }, 'yetkin yok'],
    ['depo', 'iptal', { id: 'yok', sebep: 'x' }, 'Kayıt bulunamadı.'],
  ];
  for (const [uid, islem, data, sentence] of refused) {
    await expect(step(uid, islem, data), `${uid} ${islem}`).rejects.toThrow(sentence);
  }
  // A rejection may come without a reason, unlike a cancellation, whose blank reason was refused
  // above.
  await step('patron', 'reddet', { id, sebep: '' });
  expect(order(id)).toMatchObject({ durum: 'red', redSebep: '' });
});
