import { expect, test } from 'vitest';
import { repositoryFor } from '#/data/repositoryFor.test.support';
import { joinPurchasePrices, type PurchaseRecord, purchase, purchasePrices } from '#/model/purchase';
import { type PurchaseInvoiceRecord, purchaseInvoice } from '#/model/purchaseInvoice';
import { now, plain } from '#/model/samples.test.support';
import { stockCard } from '#/model/stockCard';
import { supplier } from '#/model/supplier';
import { supplierBalance, supplierMovement } from '#/model/supplierMovement';
import { readUserProfile } from '#/model/user';
import type { Fields } from '#/model/writes';
import { checkPrintedTotals, linkToOrder, newInvoiceDraft } from '#/purchasing/invoices/invoiceDraft';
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
  const read = linkToOrder(applyInvoiceReading(newInvoiceDraft('', now), reading, context).draft, id);
  expect(checkPrintedTotals(read)).toEqual({ totalDiffers: false, vatDiffers: false });
  const draft = { ...read, lines: read.lines.map((line) => ({ ...line, maliyetDuzelt: true })) };
  const su = readUserProfile('muhasebe', cloud.stored('users/muhasebe')!);
  const repository = repositoryFor(su, business);
  const booking = { draft, supplier: isi, order: order(), cards, isSecond: false, now };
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
    '1 faturanın malı eksik geldi (GIB2026000000042 · 432 ₺ mal gelmedi). Gelmeyen kısmı ödeme.',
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
  } as const;
  await cloud.write('muhasebe', ...supplierMovementWrites(repository, isi, paid));
  const movements = cloud
    .documentsIn('users/patron/tedarikciHareketleri')
    .map((fields) => supplierMovement.read('', fields, now));
  expect(supplierBalance(movements)).toBe(432);
  expect(cloud.documentsIn('users/patron/kasa')).toMatchObject([{ gider: true, tutar: 14_244 - 432 }]);
  expect(await cloud.repeatEvents()).toEqual([]);
});
