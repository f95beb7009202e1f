import { expect, test } from 'vitest';
import { repositoryFor } from '#/data/repositoryFor.test.support';
import { cancellationMarkFields } from '#/model/cancellation';
import { type MaterialRequestRecord, materialRequest } from '#/model/materialRequest';
import { goodsReceiptFields } from '#/model/materialRequestSteps';
import { joinPurchasePrices, type PurchaseRecord, purchase, purchasePrices } from '#/model/purchase';
import { type PurchaseInvoiceRecord, purchaseInvoice } from '#/model/purchaseInvoice';
import { now, plain } from '#/model/samples.test.support';
import { stockCard } from '#/model/stockCard';
import { supplier } from '#/model/supplier';
import { supplierBalance, supplierMovement } from '#/model/supplierMovement';
import { readUserProfile } from '#/model/user';
import type { Fields } from '#/model/writes';
import {
  checkPrintedTotals,
  findDuplicateInvoiceInEditor,
  linkToOrder,
  newInvoiceDraft,
  takesInvoice,
} from '#/purchasing/invoices/invoiceDraft';
import { applyInvoiceReading } from '#/purchasing/invoices/invoiceReading';
import { invoiceSums } from '#/purchasing/invoices/invoiceSums';
import { invoiceRowTexts } from '#/purchasing/invoices/invoiceTexts';
import { purchaseInvoiceWrites } from '#/purchasing/invoices/purchaseInvoiceWrites';
import { buildPurchaseOrderPdf } from '#/purchasing/orders/buildPurchaseOrderPdf';
import { purchaseTotalText } from '#/purchasing/orders/purchaseTexts';
import { invoiceWarnings, needsAttention } from '#/purchasing/wholesalers/invoiceWarning';
import { supplierMovementWrites } from '#/purchasing/wholesalers/supplierMovementWrites';
import { readInvoiceFile } from '#cloud/functions/purchasing/invoiceFiles';
import { purchaseStep } from '#cloud/functions/purchasing/purchaseStep';
import { consumptionTax, invoiceXml, taxXml, vat } from '#cloud/functions/purchasing/testInvoice';
import { buildBusiness } from '#cloud/local/demo/buildBusiness';
import { openTestCloud } from '#cloud/local/functions/testCloud';
import { readPages } from '#e2e/documents/readPages';

test('from the request to the payment, every page, paper and document says the same', async () => {
  const cloud = await openTestCloud(
    buildBusiness({
      owner: 'patron',
      profile: { isletme: true, firmaAdi: 'Poyraz', satinAlmaEsigi: 5000 },
      team: [
        { userName: 'depo', name: 'Can', departments: ['depo'] },
        { userName: 'muhasebe', name: 'Su', departments: ['muhasebe'] },
      ],
      documents: {
        'tedarikciler/isi': { ad: 'Isı & Su', vkn: '0123456789' },
        'stok/sensor': { ad: 'Sensör', birim: 'adet', tedarikciId: 'isi', tedarikciKodu: 'S1' },
        'stok/klima': { ad: 'Klima', birim: 'adet', tedarikciId: 'isi', tedarikciKodu: 'K1' },
        'stokMaliyetleri/sensor': { alisFiyati: 150 },
        'stokMaliyetleri/klima': { alisFiyati: 10_670 },
      },
    }),
  );
  const stored = (path: string) => cloud.stored(`users/patron/${path}`)!;
  const step = (uid: string, islem: string, data: Fields) =>
    cloud.call(purchaseStep, uid, { islem, ...data });

  // Ten sensors and an air conditioner are asked for, and ordered at the last prices.
  const kalemler = [
    { stokId: 'sensor', miktar: 10 },
    { stokId: 'klima', miktar: 1 },
  ];
  const { ids } = await step('depo', 'olustur', { kalemler });
  const [id] = ids as [string];
  const order = (): PurchaseRecord => {
    const prices = purchasePrices.read(id, stored(`satinAlmaFiyatlari/${id}`), now);
    return joinPurchasePrices(
      [purchase.read(id, stored(`satinAlmalar/${id}`), now)],
      new Map([[id, prices]]),
    )[0]!;
  };
  await step('patron', 'onayla', { id });
  await step('muhasebe', 'siparis', { id, tedarikciId: 'isi' });
  const business = readUserProfile('patron', cloud.stored('users/patron')!);
  const paper = await readPages(
    await buildPurchaseOrderPdf({ purchase: order(), business, seesCosts: true }),
  );
  expect(paper[0]).toContain('Toplam (KDV hariç): 12.170 TL');
  expect(plain(purchaseTotalText(order()))).toBe('Tutar 12.170 ₺ (KDV hariç)');

  // The invoice comes first: eight sensors with a discount, two free ones, the air conditioner with its tax.
  const file = invoiceXml({
    lines: [
      { name: 'SENSÖR', code: 'S1', quantity: 8, price: 200, total: 1200 },
      { name: 'SENSÖR MAL FAZLASI', code: 'S1', quantity: 2, price: 200, total: 0 },
      {
        name: 'KLİMA',
        code: 'K1',
        price: 10_000,
        total: 10_000,
        taxes: taxXml(consumptionTax, 6.7, 670) + taxXml(vat, 20, 2134),
      },
    ],
    vatTotal: 2374,
    payable: 14_244,
  });
  const dosya = Buffer.from(file).toString('base64');
  const reading = await cloud.call(readInvoiceFile, 'muhasebe', { dosya, tur: 'text/xml' });
  const cards = ['sensor', 'klima'].map((card) => stockCard.read(card, stored(`stok/${card}`), now));
  const isi = supplier.read('isi', stored('tedarikciler/isi'), now);
  const context = { cards, suppliers: [isi], earlier: [], orders: [order()] };
  const draft = linkToOrder(applyInvoiceReading(newInvoiceDraft('', now), reading, context).draft, id);
  expect(checkPrintedTotals(draft)).toEqual({ totalDiffers: false, vatDiffers: false });
  const su = readUserProfile('muhasebe', cloud.stored('users/muhasebe')!);
  const repository = repositoryFor(su, business);
  const booking = { draft, supplier: isi, order: order(), suppliers: [isi], cards, isSecond: false, now };
  await cloud.write('muhasebe', ...purchaseInvoiceWrites(repository, booking));
  const invoice = (): PurchaseInvoiceRecord => {
    const { faturaId } = order();
    return purchaseInvoice.read(faturaId, stored(`alisFaturalari/${faturaId}`), now);
  };
  expect(invoiceWarnings([invoice()]).map(plain)).toEqual([
    'Malı teslim alınmamış 1 fatura var (GIB2026000000042 · 14.244 ₺). Depo mal kabulünü yapmadan ödeme yapma.',
    'Siparişten farklı: Sensör: siparişte 150 ₺, faturada 120 ₺. Ödemeden önce faturayı kontrol et.',
  ]);

  // Three sensors never come.
  const gelenler = [
    { gelen: 7, hasarli: 0 },
    { gelen: 1, hasarli: 0 },
  ];
  await step('depo', 'kabul', { id, gelenler, kabulSayisi: 0 });
  await step('muhasebe', 'kapat', { id });
  expect(needsAttention(invoice())).toBe(true);
  expect(invoiceWarnings([invoice()]).map(plain)[0]).toBe(
    '1 faturanın malı eksik geldi (GIB2026000000042 · 432 ₺ mal gelmedi). Gelmeyen kısım borçtan düşülmediyse onu ödeme.',
  );
  expect(invoiceRowTexts(invoice(), order()).wrong.map(plain)).toEqual([
    'Sensör: 3 adet eksik · 432 ₺ mal gelmedi',
    'Sensör: siparişte 150 ₺, faturada 120 ₺',
  ]);

  // What the goods cost is the same on the card, on average, on the invoice and in the next request.
  for (const [card, miktar, price] of [
    ['sensor', 7, 120],
    ['klima', 1, 10_670],
  ] as const) {
    expect(stored(`stok/${card}`).miktar).toBe(miktar);
    expect(stored(`stokMaliyetleri/${card}`)).toMatchObject({ alisFiyati: price, ortalamaMaliyet: price });
  }
  expect(await step('muhasebe', 'olustur', { kalemler })).toMatchObject({ tutar: 1200 + 10_670 });

  // All but the missing sensors is paid.
  const { genelToplam, kdvToplam, eksikTutar } = invoice();
  expect(invoiceSums(invoice().kalemler)).toEqual({ net: 11_870, vat: kdvToplam, grand: genelToplam });
  const paid = {
    tur: 'odeme',
    tutar: genelToplam - eksikTutar,
    aciklama: '',
    tarih: now,
    vade: null,
    now,
  } as const;
  await cloud.write('muhasebe', ...supplierMovementWrites(repository, isi, paid));
  const debt = () =>
    supplierBalance(
      cloud
        .documentsIn('users/patron/tedarikciHareketleri')
        .map((fields) => supplierMovement.read('', fields, now)),
    );
  expect(debt()).toBe(432);
  const missing = { ...paid, tur: 'alis', tutar: -eksikTutar } as const;
  await cloud.write('muhasebe', ...supplierMovementWrites(repository, isi, missing));
  expect(debt()).toBe(0);
  expect(cloud.documentsIn('users/patron/kasa')).toMatchObject([{ gider: true, tutar: 14_244 - 432 }]);
  expect(await cloud.repeatEvents()).toEqual([]);
});

/** Twenty valves are ordered at 100 lira. */
async function openOrder() {
  const cloud = await openTestCloud(
    buildBusiness({
      owner: 'patron',
      profile: { isletme: true },
      team: [
        { userName: 'depo', name: 'Can', departments: ['depo'] },
        { userName: 'muhasebe', name: 'Su', departments: ['muhasebe'] },
      ],
      documents: {
        'tedarikciler/isi': { ad: 'Isı Deposu' },
        'stok/vana': { ad: 'Vana', birim: 'adet', tedarikciId: 'isi' },
        'stok/conta': { ad: 'Conta', birim: 'adet' },
        'stok/montaj': { ad: 'Montaj', birim: 'adet', kartTuru: 'hizmet' },
        'stokMaliyetleri/vana': { alisFiyati: 100 },
      },
    }),
  );
  const stored = (path: string) => cloud.stored(`users/patron/${path}`)!;
  const step = (uid: string, islem: string, data: Fields) =>
    cloud.call(purchaseStep, uid, { islem, ...data });
  const { ids } = await step('patron', 'olustur', { kalemler: [{ stokId: 'vana', miktar: 20 }] });
  const [id] = ids as [string];
  await step('muhasebe', 'siparis', { id, tedarikciId: 'isi' });

  const all = <T>(collection: string, read: (id: string, fields: Fields, now: Date) => T): T[] =>
    cloud.store
      .query({ parent: 'users/patron', query: { from: [{ collectionId: collection }] } })
      .map(({ path }) => path.slice(path.lastIndexOf('/') + 1))
      .map((one) => read(one, stored(`${collection}/${one}`), now));
  const order = (): PurchaseRecord => {
    const prices = purchasePrices.read(id, stored(`satinAlmaFiyatlari/${id}`), now);
    return joinPurchasePrices(
      [purchase.read(id, stored(`satinAlmalar/${id}`), now)],
      new Map([[id, prices]]),
    )[0]!;
  };
  const invoices = () => all('alisFaturalari', purchaseInvoice.read);
  const invoice = (number: string) => invoices().find((one) => one.faturaNo === number && !one.iptal)!;
  const movements = () => all('tedarikciHareketleri', supplierMovement.read);
  const isi = supplier.read('isi', stored('tedarikciler/isi'), now);
  const business = readUserProfile('patron', cloud.stored('users/patron')!);
  const repository = repositoryFor(readUserProfile('muhasebe', cloud.stored('users/muhasebe')!), business);

  return {
    cloud,
    stored,
    step: (islem: string, data: Fields = {}) => step('patron', islem, { id, ...data }),
    order,
    invoices,
    invoice,
    /** Linked to the order while that is offered. */
    async bill(number: string, ...lines: Fields[]) {
      const kalemler = lines.map((line) => ({ birim: 'adet', kdvOrani: 20, ...line }));
      const isOffered = takesInvoice(order(), invoices());
      const draft = {
        ...newInvoiceDraft('isi', now),
        number,
        orderId: isOffered ? id : '',
        lines: purchaseInvoice.read('', { kalemler }, now).kalemler,
      };
      const cards = all('stok', stockCard.read);
      const context = { cards, suppliers: [isi], earlier: invoices(), orders: [] };
      const isSecond = findDuplicateInvoiceInEditor(draft, context) !== undefined;
      const booking = {
        draft,
        supplier: isi,
        order: isOffered ? order() : undefined,
        suppliers: [isi],
        cards,
        isSecond,
        now,
      };
      await cloud.write('muhasebe', ...purchaseInvoiceWrites(repository, booking));
    },
    receive: (gelen: number) => step('depo', 'kabul', { id, gelenler: [{ gelen, hasarli: 0 }] }),
    requests: () => all('malzemeTalepleri', materialRequest.read),
    async accept({ id: request, kalemler }: MaterialRequestRecord, quantity: number) {
      const counted = kalemler.map((line) => ({ ...line, miktar: quantity }));
      const update = goodsReceiptFields(counted, '', { uid: 'depo', name: 'Can' }, now);
      await cloud.write('depo', { path: `users/patron/malzemeTalepleri/${request}`, update });
    },
    async cancelDebt(number: string) {
      const debt = movements().find(({ faturaId }) => faturaId === invoice(number).id)!;
      const update = cancellationMarkFields('Yanlış tutar', 'Su');
      await cloud.write('muhasebe', { path: `users/patron/tedarikciHareketleri/${debt.id}`, update });
    },
    debt: () => supplierBalance(movements()),
    warnings: () => invoiceWarnings(invoices().filter(needsAttention)).map(plain),
  };
}
type OpenOrder = Awaited<ReturnType<typeof openOrder>>;

const vana = (miktar: number, price = 100): Fields => ({
  stokId: 'vana',
  ad: 'Vana',
  miktar,
  tutar: miktar * price,
  maliyetDuzelt: price !== 100,
});

const events = {
  firstGoods: (one: OpenOrder) => one.receive(12),
  firstInvoice: (one: OpenOrder) => one.bill('F1', vana(12)),
  restOfGoods: (one: OpenOrder) => one.receive(8),
  secondInvoice: (one: OpenOrder) => one.bill('F2', vana(8, 110)),
};
type Event = keyof typeof events;

test.each<Event[]>([
  ['firstGoods', 'firstInvoice', 'restOfGoods', 'secondInvoice'],
  ['firstGoods', 'restOfGoods', 'firstInvoice', 'secondInvoice'],
  ['firstGoods', 'firstInvoice', 'secondInvoice', 'restOfGoods'],
  ['firstInvoice', 'secondInvoice', 'firstGoods', 'restOfGoods'],
  ['firstInvoice', 'firstGoods', 'secondInvoice', 'restOfGoods'],
  ['firstInvoice', 'firstGoods', 'restOfGoods', 'secondInvoice'],
])('an order that comes and is billed in two parts: %s, %s, %s, %s', async (...sequence) => {
  const business = await openOrder();
  const { cloud, stored, order, invoices, invoice, debt, requests, warnings } = business;
  for (const [index, event] of sequence.entries()) {
    await events[event](business);
    const done = sequence.slice(0, index + 1);
    if (done.includes('firstGoods') && done.includes('firstInvoice')) {
      expect(invoice('F1'), event).toMatchObject({ durum: 'alindi', siparisFarklari: [], eksikler: [] });
    }
  }
  expect(stored('stok/vana').miktar).toBe(20);
  expect(stored('stokMaliyetleri/vana').ortalamaMaliyet).toBe(104);
  expect(debt()).toBe(1440 + 1056);
  expect(requests()).toEqual([]);
  expect(warnings()).toEqual([]);
  expect(invoice('F2').durum).toBe('alindi');
  expect(order()).toMatchObject({ durum: 'tamam', faturaNo: 'F1' });
  expect(takesInvoice(order(), invoices())).toBe(false);
  expect(await cloud.repeatEvents()).toEqual([]);
});

test('what is billed beside an order is taken in by itself; what never came stands on the last invoice', async () => {
  const business = await openOrder();
  const { stored, receive, bill, step, requests, accept, invoice, warnings, cloud } = business;
  const unordered = [
    { stokId: 'conta', ad: 'Conta', miktar: 50, tutar: 500 },
    { stokId: 'montaj', ad: 'Montaj', miktar: 1, tutar: 100 },
    { stokId: 'yol', ad: 'NAKLİYE BEDELİ', miktar: 1, tutar: 100 },
  ];
  await bill('F1', vana(12), ...unordered);
  await receive(12);
  const [request, ...others] = requests();
  expect([request!.kalemler.map(({ ad }) => ad), others]).toEqual([['Conta'], []]);
  expect(invoice('F1').durum).toBe('mal-bekliyor');
  await accept(request!, 45);
  expect(stored('stok/conta').miktar).toBe(45);
  expect(invoice('F1')).toMatchObject({ durum: 'alindi', eksikTutar: 60 });

  // What is given back comes with no delivery.
  await bill('F2', vana(8), { stokId: 'conta', ad: 'Conta', miktar: -5, tutar: -50 });
  expect(requests()).toHaveLength(1);
  await receive(5);
  expect(invoice('F2')).toMatchObject({ durum: 'mal-bekliyor', eksikler: [] });
  await step('kapat');
  expect(invoice('F1')).toMatchObject({ eksikTutar: 60 });
  expect(invoice('F2')).toMatchObject({ durum: 'alindi', eksikTutar: 360 });
  expect(warnings()[0]).toBe(
    '2 faturanın malı eksik geldi (F1, F2 · 420 ₺ mal gelmedi). Gelmeyen kısım borçtan düşülmediyse onu ödeme.',
  );
  expect(await cloud.repeatEvents()).toEqual([]);
});

test('once a wrong invoice is taken back, its goods cost what the later ones ask for', async () => {
  const { bill, receive, stored, cancelDebt, cloud } = await openOrder();
  await receive(20);
  await bill('F1', vana(8));
  await bill('F2', vana(8, 120));
  await bill('F3', vana(12, 120));
  await cancelDebt('F1');
  expect(stored('stokMaliyetleri/vana').ortalamaMaliyet).toBe(120);
  expect(await cloud.repeatEvents()).toEqual([]);
});

test.each(['with the order', 'by itself'])(
  'an invoice with a zero too many is taken back, its goods come %s',
  async (way) => {
    const business = await openOrder();
    const { cloud, stored, order, invoices, invoice, bill, requests, accept, cancelDebt, debt } = business;
    const isOrdered = way === 'with the order';
    // Ten were there at 100.
    await cloud.write('patron', { path: 'users/patron/stok/vana', update: { miktar: 10 } });
    await cloud.write('patron', {
      path: 'users/patron/stokMaliyetleri/vana',
      merge: { ortalamaMaliyet: 100 },
    });
    if (!isOrdered) await business.step('iptal', { sebep: 'Elden alındı' });
    const takeIn = async () => {
      const open = requests().find(({ durum }) => durum === 'bekliyor');
      if (open) await accept(open, 20);
    };

    await bill('F1', vana(20, 1000));
    if (isOrdered) await business.receive(20);
    await takeIn();
    expect(stored('stokMaliyetleri/vana').ortalamaMaliyet).toBe(700);
    const wrong = invoice('F1');
    await cancelDebt('F1');
    expect(order()).toMatchObject({ faturaId: '', faturaNo: '' });
    expect(stored('stok/vana').miktar).toBe(isOrdered ? 30 : 10);
    expect(stored('stokMaliyetleri/vana').ortalamaMaliyet).toBe(100);

    await bill('F1', vana(20, 130));
    await takeIn();
    expect(invoice('F1').id).not.toBe(wrong.id);
    expect(invoices()).toHaveLength(2);
    expect(stored('stok/vana').miktar).toBe(30);
    expect(stored('stokMaliyetleri/vana')).toMatchObject({ alisFiyati: 130, ortalamaMaliyet: 120 });
    expect(debt()).toBe(3120);
    expect(business.warnings()).toEqual([]);
    if (isOrdered) expect(order().faturaId).toBe(invoice('F1').id);
    expect(await cloud.repeatEvents()).toEqual([]);
  },
);
