/*
 * Books invoices against a local cloud with the real access rules, then reads the stored documents
 * back. Each test opens its own business, so nothing carries over between tests, while several
 * bookings inside one test build on each other. A booking goes from a draft through
 * purchaseInvoiceWrites to one guarded commit, and the tests then look at debt, cash, stock,
 * prices, depot requests and suppliers. Many run for a team and for somebody alone, because goods
 * wait for the depot in the first case and enter the stock at once in the second.
 */
import { expect, test } from 'vitest';
import { repositoryFor } from '#/data/repositoryFor.test.support';
import { momentAt } from '#/kit/text/calendar';
import { purchase } from '#/model/purchase';
import { purchaseInvoice } from '#/model/purchaseInvoice';
import { date } from '#/model/record';
import { now } from '#/model/samples.test.support';
import { stockCard, uploadTakenBack } from '#/model/stockCard';
import { stockMovement } from '#/model/stockMovement';
import { type SupplierRecord, supplier } from '#/model/supplier';
import { supplierBalance, supplierMovement } from '#/model/supplierMovement';
import { readUserProfile } from '#/model/user';
import type { Fields } from '#/model/writes';
import { type InvoiceDraft, newInvoiceDraft } from '#/purchasing/invoices/invoiceDraft';
import { type InvoiceBooking, purchaseInvoiceWrites } from '#/purchasing/invoices/purchaseInvoiceWrites';
import { typedPurchase } from '#/purchasing/invoices/typedPurchase';
import { buildBusiness } from '#cloud/local/demo/buildBusiness';
import { wireWrite } from '#cloud/local/documents/wireWrite';
import { openTestCloud } from '#cloud/local/functions/testCloud';
import { openGuard } from '#cloud/local/rules/guard';
import { person, rulesText } from '#cloud/rules/testRules';

/**
 * Two days before now, so that a test can tell the invoice's own date from the moment of booking.
 */
const day = momentAt(2026, 12, 28);

/**
 * Turns stored dates back into Date objects so that they compare with the ones above. A value that
 * date.read makes nothing of stays as it is.
 */
const withDates = (fields: Fields = {}): Fields =>
  Object.fromEntries(
    Object.entries(fields).map(([key, value]) => [key, date.read(value, now, fields) ?? value]),
  );

/** A business behind its access rules, with all that its server does by itself. */
async function openBusiness(isletme: boolean, documents = {}) {
  // Where the sums below start: two valves in stock at a cost of 80, Demir without a tax number
  // and Ege with 555. The documents of a test are spread last, so they can add to these or replace
  // them.
  const cloud = await openTestCloud(
    buildBusiness({
      owner: 'patron',
      profile: { isletme, firmaAdi: 'Poyraz' },
      team: [{ userName: 'hulya', name: 'Hülya Er', departments: ['muhasebe'] }],
      documents: {
        'tedarikciler/demir': { ad: 'Demir Toptan', tel: '0532', not: '' },
        'tedarikciler/ege': { ad: 'Ege Soğutma', vkn: '555' },
        'stok/vana': { ad: 'Vana', birim: 'adet', miktar: 2 },
        'stokMaliyetleri/vana': { alisFiyati: 80, paketFiyati: 5 },
        ...documents,
      },
    }),
  );
  const guard = openGuard(cloud.store, rulesText('firestore.rules'));
  const stored = (path: string) => withDates(cloud.stored(`users/patron/${path}`));
  const all = (collection: string) => cloud.documentsIn(`users/patron/${collection}`).map(withDates);
  // Read once, when the business opens. Later bookings still see these suppliers as they were
  // then, unless a test passes a fresh one.
  const [demir, ege] = ['demir', 'ege'].map((id) => supplier.read(id, stored(`tedarikciler/${id}`), now));
  // Of a stock list that was uploaded by mistake: it keeps its code from nobody.
  const mistaken = { barkod: '869', aktif: false, sonHareket: { aciklama: uploadTakenBack } };
  const cards = [stockCard.read('vana', stored('stok/vana'), now), stockCard.read('yanlis', mistaken, now)];

  // Books as the given person for the owner's business. What a test types overrides the draft's
  // defaults, and what it passes as booking overrides the rest, such as the supplier or the order.
  async function book(uid: string, typed: Partial<InvoiceDraft>, booking: Partial<InvoiceBooking> = {}) {
    const read = (id: string) => readUserProfile(id, cloud.stored(`users/${id}`)!);
    const repository = repositoryFor(read(uid), read('patron'));
    const draft = { ...newInvoiceDraft('demir', now), number: 'GIB 42', date: day, ...typed };
    const writes = purchaseInvoiceWrites(repository, {
      draft,
      supplier: demir!,
      order: undefined,
      suppliers: [demir!, ege!],
      cards,
      isSecond: false,
      now,
      ...booking,
    });
    // Runs the access rules as the person who books, on the changes of the commit. A refusal is
    // thrown, so the promise of book rejects and a test can expect that.
    const check: NonNullable<Parameters<typeof cloud.store.commit>[1]>['check'] = (...changes) =>
      guard.write(...changes, person(uid));
    cloud.store.commit(writes.map(wireWrite), { by: uid, check });
    await cloud.write(uid);
  }
  return { book, stored, all };
}

/**
 * Goes through the model's reader, so a line that names few fields gets the defaults of a stored
 * one. The valve below names no VAT rate and is taxed at 20 per cent.
 */
const linesOf = (...kalemler: Fields[]) => purchaseInvoice.read('', { kalemler }, now).kalemler;
/**
 * The first line meets a known card, the other two need new ones. Boru states a total of 25
 * although 2 × 13 is 26, and the sums use the 25. The last two share a code and a barcode on
 * purpose.
 */
const goods = linesOf(
  { ad: 'KÜRESEL VANA', stokId: 'vana', miktar: 3, birimFiyat: 100, kod: '007' },
  {
    ad: 'Boru',
    miktar: 2,
    birim: 'metre',
    birimFiyat: 13,
    tutar: 25,
    kdvOrani: 18,
    kod: '008',
    barkod: '869',
  },
  { ad: 'Boru ince', miktar: 1, birim: 'metre', birimFiyat: 10, kdvOrani: 10, kod: '008', barkod: '869' },
);

test('an invoice is debt, cards with prices and codes, and work for the depot', async () => {
  const { book, stored, all } = await openBusiness(true);
  const due = momentAt(2027, 1, 30);
  await book('hulya', { lines: goods, dueDate: due, taxNumber: '012', file: 'users/patron/faturalar/a.xml' });

  const [invoice] = all('alisFaturalari');
  // 300 + 25 + 10, and VAT of 60 + 5 + 1.
  expect(invoice).toMatchObject({
    tedarikciAd: 'Demir Toptan',
    faturaNo: 'GIB 42',
    tarih: day,
    kdvToplam: 66,
    genelToplam: 401,
    giren: 'Hülya Er',
    durum: 'mal-bekliyor',
    dosya: 'users/patron/faturalar/a.xml',
  });
  // Without an order the key is absent altogether, not stored empty.
  expect(invoice).not.toHaveProperty('siparisId');
  expect(all('tedarikciHareketleri')).toMatchObject([
    { tedarikciId: 'demir', tur: 'alis', tutar: 401, aciklama: 'Fatura GIB 42', tarih: day, vade: due },
  ]);
  // No payment method was given, so the invoice is only owed and the cash desk stays untouched.
  expect(all('kasa')).toEqual([]);
  // The tax number from the invoice is added to the supplier, and his phone number survives the
  // write.
  expect(stored('tedarikciler/demir')).toMatchObject({ vkn: '012', tel: '0532' });
  expect(stored('tedarikciler/ege').vkn).toBe('555');

  // Nothing is on the shelf before the depot has it.
  expect(stored('stok/vana')).toMatchObject({ miktar: 2, tedarikciId: 'demir', tedarikciKodu: '007' });
  // For a team the cost is the price without VAT, 100 in place of 80. The package price isn't on
  // the invoice and keeps its value.
  expect(stored('stokMaliyetleri/vana')).toMatchObject({ alisFiyati: 100, paketFiyati: 5 });
  const opened = all('stok').filter((card) => card.kaynak === 'fatura');
  expect(opened).toMatchObject([
    { miktar: 0, isteyen: 'Hülya Er' },
    { miktar: 0, isteyen: 'Hülya Er' },
  ]);
  const codes = opened.map(({ ad, kdv, tedarikciKodu, barkod }) =>
    [ad, kdv, tedarikciKodu, barkod].join(' '),
  );
  // Different names make two cards even with one code, and only the first keeps code and barcode,
  // or a scan would find two products. The second text ends in two spaces because join writes
  // missing values as nothing. The rate of 18 has become 20 on the card.
  expect(codes.sort()).toEqual(['Boru 20 008 869', 'Boru ince 10  ']);
  // One request carries the three lines. The empty objects match anything, so only the known
  // card's id is pinned down.
  expect(all('malzemeTalepleri')).toMatchObject([
    {
      tur: 'kabul',
      durum: 'bekliyor',
      ad: 'Mal kabul · Demir Toptan',
      adet: 3,
      kalemler: [{ stokId: 'vana' }, {}, {}],
    },
  ]);
});

test('who works alone has the goods at once, at a price with VAT; what he paid left the cash desk', async () => {
  const { book, stored, all } = await openBusiness(false);
  // Read from a file, today is its midnight: the desk may have been counted since.
  const today = momentAt(2026, 12, 30);
  // A due date is passed together with a payment on purpose: what is paid at once has none, so
  // both movements below must store null.
  await book('patron', { lines: goods.slice(0, 1), method: 'Kart', dueDate: now, date: today });
  expect(stored('stok/vana')).toMatchObject({ miktar: 5 });
  // Working alone, the cost includes VAT: 100 and 20 per cent make 120.
  expect(stored('stokMaliyetleri/vana')).toMatchObject({ alisFiyati: 120 });
  expect(all('alisFaturalari')).toMatchObject([{ durum: 'alindi' }]);

  // Sorted by kind, since the order in the store isn't part of what is promised; the payment is
  // therefore the second one.
  const movements = all('tedarikciHareketleri').sort((a, b) => String(a.tur).localeCompare(String(b.tur)));
  expect(movements).toMatchObject([
    { tur: 'alis', tutar: 360, vade: null },
    { tur: 'odeme', tutar: 360, vade: null, aciklama: 'Fatura GIB 42 · peşin (Kart)' },
  ]);
  // The expense carries the moment of booking and not the invoice's midnight, so it falls after a
  // count made earlier that day.
  const expense = {
    gider: true,
    tutar: 360,
    kategori: 'Toptancı ödemesi',
    aciklama: 'Demir Toptan',
    tarih: now,
  };
  // The payment points to its cash entry by kasaId, which ties the two documents together.
  expect(stored(`kasa/${movements[1]!.kasaId}`)).toMatchObject(expense);
});

test('a new product on several lines gets one card, at the price of all of them', async () => {
  const { book, all } = await openBusiness(false);
  const boiler = { ad: 'Baymak Lunatec 24 kW', miktar: 1, kod: 'L24', kdvOrani: 0 };
  // The first three differ only in capitals, a double space and price, so they are one product.
  // The fourth has another unit, which can't be added to pieces, and gets its own card.
  const lines = linesOf(
    { ...boiler, birimFiyat: 30_000 },
    { ...boiler, ad: 'BAYMAK LUNATEC  24 KW', birimFiyat: 30_000 },
    { ...boiler, birimFiyat: 0 },
    { ...boiler, birim: 'takım', birimFiyat: 900 },
  );
  await book('patron', { lines });
  const opened = all('stok').filter(({ kaynak }) => kaynak === 'fatura');
  expect(opened.map(({ birim, miktar }) => [birim, miktar]).sort()).toEqual([
    ['adet', 3],
    ['takım', 1],
  ]);
  const prices = all('stokMaliyetleri').map(({ alisFiyati }) => alisFiyati);
  // The boiler costs (30,000 + 30,000 + 0) / 3 = 20,000, so the free one lowers the price of each.
  // The 80 is the valve's, which nobody bought here. The plain sort compares as text, which puts
  // 20000 before 80.
  expect(prices.sort()).toEqual([20_000, 80, 900]);
});

test.each([true, false])('carriage is owed, and enters no stock (a team: %s)', async (isletme) => {
  const { book, stored, all } = await openBusiness(isletme);
  const carriage = linesOf({ ad: 'Nakliye bedeli', miktar: 1, birimFiyat: 500 });
  await book('patron', { lines: [...goods.slice(0, 1), ...carriage] });
  // 300 for the valves and 500 for carriage make 800, and 960 with VAT: the supplier is owed for
  // both.
  expect(all('tedarikciHareketleri')).toMatchObject([{ tutar: 960 }]);
  expect(all('malzemeTalepleri')).toMatchObject([{ adet: 1, kalemler: [{ stokId: 'vana' }] }]);
  const [card, ...others] = all('stok').filter(({ ad }) => ad === 'Nakliye bedeli');
  // Carriage gets a card of the service kind with no quantity, and exactly one.
  expect([card, others]).toMatchObject([{ kartTuru: 'hizmet', miktar: 0 }, []]);
  expect(stored('stok/vana').miktar).toBe(isletme ? 2 : 5);

  // With nothing but carriage there is nothing to receive: no further request appears, and the
  // invoice counts as received from the start.
  await book('patron', { lines: carriage, number: 'GIB 43' });
  expect(all('malzemeTalepleri')).toHaveLength(1);
  expect(all('alisFaturalari').find(({ faturaNo }) => faturaNo === 'GIB 43')).toMatchObject({
    durum: 'alindi',
    talepId: '',
  });
});

test.each([true, false])(
  'goods that are in the stock already don’t come once more (a team: %s)',
  async (isletme) => {
    const { book, stored, all } = await openBusiness(isletme);
    // Two of the three valves came in before the invoice, so only one is left to receive: the
    // team's stock waits at 2, and alone it goes from 2 to 3.
    const entered = { ...stockMovement.read('h', { stokId: 'vana' }, now), miktar: 2 };
    await book('patron', { lines: goods.slice(0, 1) }, { inStock: [entered] });
    expect(all('malzemeTalepleri')).toMatchObject([{ adet: 1, kalemler: [{ stokId: 'vana', miktar: 1 }] }]);
    expect(stored('stok/vana').miktar).toBe(isletme ? 2 : 3);

    // Now the three are in already. No request is opened, yet the invoice still shows 3 pieces and
    // 360 owed, because only the receiving is cut down.
    const more = { ...entered, miktar: 3 };
    await book('patron', { lines: goods.slice(0, 1), number: 'GIB 43' }, { inStock: [more] });
    expect(all('malzemeTalepleri')).toHaveLength(1);
    const second = all('alisFaturalari').find(({ faturaNo }) => faturaNo === 'GIB 43');
    expect(second).toMatchObject({ durum: 'alindi', genelToplam: 360, kalemler: [{ miktar: 3 }] });
  },
);

test('a purchase that was typed before its invoice came is owed once', async () => {
  const written = { tedarikciId: 'demir', tur: 'alis', tarih: day };
  // Only d may be found for an invoice of 360: a has another sum, b is a payment, c belongs to an
  // invoice already. The 361 of d is close enough, being one lira of rounding away.
  const typed = {
    a: { ...written, tutar: 900 },
    b: { ...written, tutar: 360, tur: 'odeme' },
    c: { ...written, tutar: 360, faturaId: 'f' },
    // By the slip, which rounds otherwise.
    d: { ...written, tutar: 361 },
  };
  const path = (id: string) => `tedarikciHareketleri/${id}`;
  const { book, stored, all } = await openBusiness(
    false,
    Object.fromEntries(Object.entries(typed).map(([id, fields]) => [path(id), fields])),
  );
  const lines = goods.slice(0, 1);
  // Reads the movements from the store on each call, so that the same question can be asked again
  // after the booking.
  const found = () => {
    const movements = Object.keys(typed).map((id) => supplierMovement.read(id, stored(path(id)), now));
    return typedPurchase(movements, { ...newInvoiceDraft('demir', now), lines });
  };
  const owed = () =>
    supplierBalance(all('tedarikciHareketleri').map((one) => supplierMovement.read('', one, now)));
  const withoutVat = supplierMovement.read('e', { ...written, tutar: 300 }, now);
  // Whoever typed the purchase may have left out the VAT, so the net sum of 300 fits as well.
  expect(typedPurchase([withoutVat], { ...newInvoiceDraft('demir', now), lines })).toBe(withoutVat);
  const before = owed();
  await book('patron', { lines }, { replaced: found() });
  // The typed 361 gives way to the invoice's 360. Had both stayed, the debt would have grown by
  // 360.
  expect(owed()).toBe(before - 1);
  // Once the invoice is booked, no typed purchase is left that could be replaced a second time.
  expect(found()).toBeUndefined();
});

test('two people who enter the same invoice owe it once, unless they insist', async () => {
  const { book, all } = await openBusiness(true);
  // Counts the documents in each collection that a booking may add to, so a refused one can be
  // shown to leave nothing behind.
  const counts = () =>
    ['alisFaturalari', 'tedarikciHareketleri', 'malzemeTalepleri', 'stok', 'tedarikciler'].map(
      (collection) => all(collection).length,
    );
  await book('hulya', { lines: goods });
  const once = counts();
  // "gib42" is the same number as "GIB 42" without its space and capitals. Neither the other date
  // nor the other person makes it a new invoice.
  await expect(book('patron', { lines: goods, number: 'gib42', date: now, method: 'Nakit' })).rejects.toThrow(
    'alisFaturalari',
  );
  expect(counts()).toEqual(once);
  expect(all('kasa')).toEqual([]);
  // Insisting gives the second invoice a place of its own. The two after it have no number, so
  // there is nothing by which they could collide; with the first that makes four.
  await book('patron', { lines: goods.slice(0, 1) }, { isSecond: true });
  await book('patron', { lines: goods.slice(0, 1), number: '' });
  await book('patron', { lines: goods.slice(0, 1), number: '' });
  expect(all('alisFaturalari')).toHaveLength(4);

  const newcomer: SupplierRecord = { id: '', ad: ' Ak Klima ', tel: '', not: '', adres: '', vkn: '013' };
  // An empty supplier id makes the booking create the wholesaler. The same booking again collides
  // on the invoice, so he isn't created twice, and his name is stored without the spaces around
  // it.
  await book('hulya', { supplierId: '', lines: goods.slice(0, 1) }, { supplier: newcomer });
  await expect(book('patron', { supplierId: '', lines: goods }, { supplier: newcomer })).rejects.toThrow(
    'alisFaturalari',
  );
  expect(all('tedarikciler')).toHaveLength(3);
  expect(all('tedarikciler')).toContainEqual(expect.objectContaining({ ad: 'Ak Klima', vkn: '013' }));

  // Number and tax number stay the same and only the name changes, so the refusal below can't
  // depend on how the name is written.
  const bookAs = (ad: string) =>
    book(
      'patron',
      { supplierId: '', lines: goods, number: 'POL2026000000077' },
      { supplier: { ...newcomer, ad } },
    );
  await bookAs('Polat Isı');
  await expect(bookAs('POLAT ISI SANAYİ VE TİCARET LTD. ŞTİ.')).rejects.toThrow('alisFaturalari');
});

test('a tax number leaves whoever had it by mistake, and is never written over another', async () => {
  const { book, stored } = await openBusiness(true);
  await book('hulya', { lines: goods.slice(0, 1), taxNumber: '555' });
  expect(stored('tedarikciler/demir').vkn).toBe('555');
  // The number has moved to Demir, and Ege is left without one, so that a tax number points to a
  // single wholesaler.
  expect(stored('tedarikciler/ege')).toEqual({ ad: 'Ege Soğutma' });

  // Read again because book would otherwise use the Demir of the start, who had no tax number yet.
  const known = supplier.read('demir', stored('tedarikciler/demir'), now);
  await book('hulya', { lines: goods.slice(0, 1), number: 'GIB 43', taxNumber: '777' }, { supplier: known });
  expect(stored('tedarikciler/demir').vkn).toBe('555');
});

test('goods of an order are received with the order, not a second time', async () => {
  const { book, all } = await openBusiness(true);
  const order = purchase.read('o1', { durum: 'tamam', siparisNo: 'SP-1', tedarikciId: 'demir' }, now);
  await book('hulya', { lines: goods.slice(0, 1), orderId: 'o1' }, { order });
  // An invoice that follows an order leaves receiving to that order: it counts as received, names
  // the order and opens no depot request.
  expect(all('alisFaturalari')).toMatchObject([{ durum: 'alindi', siparisId: 'o1', talepId: '' }]);
  expect(all('malzemeTalepleri')).toEqual([]);
});
