/*
 * Runs the rules behind the invoice editor on plain values, without a screen or a store. Forms
 * become lines, lines become sums, a reading of a file becomes a draft, and the draft is judged
 * against the business's cards, suppliers, orders and earlier invoices. The tests share one
 * context and pass altered copies of it, so none of them disturbs the next.
 */
import { expect, test } from 'vitest';
import { momentAt } from '#/kit/text/calendar';
import { purchase } from '#/model/purchase';
import { purchaseInvoice } from '#/model/purchaseInvoice';
import { now } from '#/model/samples.test.support';
import { stockCard } from '#/model/stockCard';
import { supplier } from '#/model/supplier';
import type { Fields } from '#/model/writes';
import {
  checkPrintedTotals,
  chooseSupplier,
  correctsCost,
  type InvoiceContext,
  type InvoiceDraft,
  likelyOrder,
  linkedOrder,
  nameInFile,
  newInvoiceDraft,
  otherSellerText,
  owedForInvoice,
  priceUnlikeOrder,
  supplierOfDraft,
  takesInvoice,
} from '#/purchasing/invoices/invoiceDraft';
import {
  invoiceLineForm,
  lineFromForm,
  typePrice,
  typeQuantity,
  typeTotal,
} from '#/purchasing/invoices/invoiceLineForm';
import { applyInvoiceReading } from '#/purchasing/invoices/invoiceReading';
import { formatUnitPrice, invoiceLineUnitPrice, invoiceSums } from '#/purchasing/invoices/invoiceSums';
import { mediaTypeOfInvoice, problemOfInvoiceFile } from '#/purchasing/invoices/readInvoiceFile';

const linesOf = (...kalemler: Fields[]) => purchaseInvoice.read('', { kalemler }, now).kalemler;
/**
 * Demir is known by his tax number, and the card carries his code for the valve. Ege has no tax
 * number, so only the name can find him. The order is partly received and has the valve at 90.
 */
const context: InvoiceContext = {
  cards: [stockCard.read('vana', { ad: 'Vana', tedarikciKodu: '007', tedarikciId: 'demir' }, now)],
  suppliers: [
    supplier.read('ege', { ad: 'Ege Soğutma' }, now),
    supplier.read('demir', { ad: 'Demir Toptan', vkn: '012' }, now),
  ],
  earlier: [],
  orders: [
    purchase.read(
      'o1',
      {
        tedarikciId: 'demir',
        siparisNo: 'SP-1',
        durum: 'kismen',
        kalemler: [{ stokId: 'vana', birimFiyat: 90 }],
      },
      now,
    ),
  ],
};

test('a line keeps its total, and the price is worked out from it', () => {
  // 3 × 12.67 is 38.01, and the total is kept in whole lira. The stored unit price is rounded to
  // 13, so the exact one has to come from the total: 38 / 3 shows 12.67 again.
  const typed = typePrice(typeQuantity({ ...invoiceLineForm(), name: ' Boru ' }, '3'), '12,67');
  expect(typed.total).toBe('38');
  const boru = lineFromForm(typed);
  expect(boru).toMatchObject({ ad: 'Boru', miktar: 3, birimFiyat: 13, tutar: 38, stokId: null });
  expect(formatUnitPrice(invoiceLineUnitPrice(boru))).toBe('12,67\u00a0₺');

  // Typing a total works backwards to the price: 100 / 3 gives 33.33.
  expect(typeTotal(typed, '100').price).toBe('33,33');
  // The dot groups thousands, so this is 37,500 for three pieces.
  expect(typeTotal(typed, '37.500').price).toBe('12500');
  expect(typePrice(typeQuantity(typed, '10'), '211,8644').total).toBe('2.119');
  // A comma before exactly three digits counts as thousands here, unlike in 12,67 or 211,8644.
  expect(typePrice(typeQuantity(typed, '1'), '12,500').total).toBe('12.500');
  // An empty quantity means one piece, and without a total the price supplies it.
  expect(lineFromForm({ ...typed, quantity: '', total: '', price: '50' })).toMatchObject({
    miktar: 1,
    tutar: 50,
  });
  // 0.4 rounds to nothing, and the line then stores no total rather than a total of zero.
  expect(lineFromForm({ ...typed, total: '0,4', price: '' })).toMatchObject({ birimFiyat: 0, tutar: null });

  // What the dialog doesn't offer stays until something else is chosen.
  const [read] = linesOf({
    ad: 'Gaz',
    birim: 'tüp',
    kdvOrani: 18,
    tutar: 38,
    miktar: 3,
    kod: 'G',
    stokId: 's',
  });
  // Opening a line and saving it unchanged gives the line back, with its code and its card. The
  // second argument brings what the form can't hold. Only the unit price is worked out anew, 38 /
  // 3 rounded to 13.
  expect(lineFromForm(invoiceLineForm(read), read)).toEqual({ ...read, birimFiyat: 13 });
});

test('VAT is rounded line by line, and one lira of rounding is no mistake', () => {
  const lines = linesOf(
    { tutar: 33, kdvOrani: 20 },
    { tutar: 33, kdvOrani: 20 },
    { miktar: 0, birimFiyat: 50 },
  );
  // 20 per cent of 33 is 6.6, rounded to 7 on each line, which makes 14. Taken on the sum of 66 it
  // would be 13. The line with no quantity adds nothing.
  expect(invoiceSums(lines)).toEqual({ net: 66, vat: 14, grand: 80 });
  // Gives the two answers as a pair, the total first and the VAT second. A printed value of 0
  // means that nothing was printed, so it is not compared.
  const check = (printedTotal: number, printedVat = 0) =>
    Object.values(checkPrintedTotals({ ...newInvoiceDraft('', now), lines, printedTotal, printedVat }));
  expect([check(0), check(79), check(81), check(82), check(0, 17)]).toEqual([
    [false, false],
    [false, false],
    [false, false],
    [true, false],
    [false, true],
  ]);
  // With its kuruş a line comes to 39,60, with whole lira to 40: in a long invoice that adds up.
  const fittings = Array.from({ length: 80 }, () => lines[0]!);
  const long = (printedTotal: number) =>
    checkPrintedTotals({ ...newInvoiceDraft('', now), lines: fittings, printedTotal }).totalDiffers;
  // The 80 lines come to 3,200 in whole lira and to 3,168 with kuruş. That gap of 32 passes, while
  // one of 41 is more than the rounding of so many lines is taken to explain.
  expect([long(3168), long(3159)]).toEqual([false, true]);
});

test('what the invoice itself asks for is owed, until somebody changes its lines', () => {
  // The change is laid over the finished reading, the way somebody edits the draft after a file
  // was read.
  const owed = (genelToplam: number, change: Partial<InvoiceDraft> = {}) => {
    const reading = { genelToplam, kdvToplam: 2400, kalemler: [{ ad: 'Boru', tutar: 12_000, kdvOrani: 20 }] };
    return owedForInvoice({
      ...applyInvoiceReading(newInvoiceDraft('', now), reading, context).draft,
      ...change,
    });
  };
  // Part of the VAT is withheld, kuruş were rounded, nothing was printed.
  expect([owed(12_720), owed(14_399), owed(0)]).toEqual([12_720, 14_399, 14_400]);
  // With other lines the printed total no longer describes the invoice, so the sum is worked out:
  // 1,000 and 200 VAT.
  expect(owed(12_720, { lines: linesOf({ tutar: 1000, kdvOrani: 20 }) })).toBe(1200);
  expect(owedForInvoice({ ...newInvoiceDraft('', now), lines: linesOf({ tutar: 10 }) })).toBe(12);
});

test('a reading fills the editor, and says what is left to do', () => {
  // Has a number and a line from before, to show which of them a reading replaces and which it
  // leaves.
  const typed = { ...newInvoiceDraft('', now), number: 'eski', lines: linesOf({ ad: 'Elle yazılan' }) };
  const reading = {
    tedarikci: { ad: 'Demir Toptan A.Ş.', vkn: '012' },
    faturaNo: 'GIB42',
    tarih: '2026-12-01',
    genelToplam: 137,
    kalemler: [{ ad: 'KÜRESEL VANA', kod: '007', miktar: 3, tutar: 38 }, 'bozuk', { ad: 'Boru' }],
    dosyaYolu: 'users/patron/faturalar/a.xml',
  };
  // The wholesaler is found by his tax number, since the name in the file is longer than the
  // recorded one. The valve is found by his code 007, as its name differs from the card's. The
  // entry that is no object is skipped.
  const { draft, summary } = applyInvoiceReading(typed, reading, context);
  expect(draft).toMatchObject({
    supplierId: 'demir',
    newSupplier: '',
    number: 'GIB42',
    date: momentAt(2026, 12, 1),
    printedTotal: 137,
    printedVat: 0,
    file: 'users/patron/faturalar/a.xml',
    lines: [
      { stokId: 'vana', miktar: 3 },
      { ad: 'Boru', stokId: null },
    ],
  });
  expect(summary).toBe(
    '2 kalem okundu, 1 tanesi stoktaki ürünle eşleşti; 1 kalem için yeni kart açılacak. Kontrol et, gerekirse düzelt.',
  );

  // Stored without a date, so the message falls back to the day of now.
  const earlier = [
    purchaseInvoice.read(
      'f',
      { faturaNo: 'GIB42', tedarikciId: 'demir', tedarikciAd: 'Demir Toptan', giren: 'Hülya' },
      now,
    ),
  ];
  expect(applyInvoiceReading(typed, reading, { ...context, earlier }).summary).toContain(
    'Bu fatura daha önce girilmiş: Demir Toptan, 30 Aralık 2026, Hülya. Kontrol et',
  );

  // Odd answers change nothing that they don't say.
  const odd = applyInvoiceReading(typed, { tarih: '01.12.2026', kalemler: [], tedarikci: 'x' }, context);
  // A date in another format is ignored, and so is a supplier that is only a text. The list of
  // lines is there but empty, and that does count: it clears what was typed.
  expect(odd.draft).toMatchObject({ number: 'eski', date: now, lines: [], file: '' });
  expect(odd.summary).toBe('Faturada kalem bulunamadı; elle ekle.');

  // A photo is only kept: what was typed from it stays.
  const photo = applyInvoiceReading(typed, { dosyaYolu: 'f.jpg' }, context);
  // Here the reading has no list of lines at all, which is different from an empty one, so the
  // typed lines stay.
  expect(photo).toEqual({
    draft: { ...typed, file: 'f.jpg' },
    summary: 'Dosya eklendi; yazdığın kalemler duruyor.',
  });
  // The draft already holds a file, so the message speaks of a replacement.
  expect(applyInvoiceReading(photo.draft, { dosyaYolu: 'g.jpg' }, context).summary).toBe(
    'Önceki dosyanın yerine geçti; yazdığın kalemler duruyor.',
  );
});

test('an invoice goes to the account of who sent it, or says that it may not', () => {
  const fileOf = (ad: string, vkn: string) => ({ tedarikci: { ad, vkn }, kalemler: [{ ad: 'Boru' }] });
  const opened = (supplierId: string, file = fileOf('BAŞKA TİCARET', '555')) =>
    applyInvoiceReading(newInvoiceDraft(supplierId, now), file, context).draft;
  const other = opened('demir');
  // Who was chosen stays chosen, even if the file names somebody else; the warning leaves the
  // decision to the user.
  expect(other.supplierId).toBe('demir');
  expect(otherSellerText(other, context)).toBe(
    'Dosyada faturayı kesen başka görünüyor: BAŞKA TİCARET, vergi no 555.',
  );
  // The tax number is Demir's, so the other name is no contradiction and is only shown as a hint.
  expect(nameInFile(opened('demir', fileOf('Marmara Bakır', '012')), context)).toBe('Marmara Bakır');
  // A short name finds its wholesaler, but doesn't outweigh who was chosen.
  const longName = fileOf('EGE SOĞUTMA SANAYİ LTD. ŞTİ.', '777');
  // "Ege Soğutma" is how the long name begins, and with no tax number recorded he may be
  // recognised by that. With Demir already chosen, such a guess changes nothing.
  expect(['', 'demir'].map((id) => opened(id, longName).supplierId)).toEqual(['ege', 'demir']);
  // Of two with one name, the tax number tells.
  expect(opened('', fileOf('Ege Soğutma', '012')).supplierId).toBe('demir');
  // Switching to a new supplier takes over the name and tax number that the file gave, so the
  // warning has no ground any more.
  const newcomer = chooseSupplier(other, '');
  expect(supplierOfDraft(newcomer, context)).toMatchObject({ id: '', ad: 'BAŞKA TİCARET', vkn: '555' });
  const fine = [newcomer, newInvoiceDraft('demir', now), opened('demir', fileOf('Demir A.Ş.', '012'))];
  expect(fine.map((draft) => otherSellerText(draft, context))).toEqual(['', '', '']);

  // Whoever is known gets no second account, however his name is typed.
  const typed = { ...newInvoiceDraft('', now), newSupplier: ' demir toptan.' };
  // Spaces, capitals and the full stop don't count when names are compared, so this typed name is
  // Demir's.
  expect(supplierOfDraft(typed, context)?.id).toBe('demir');
  // The name says Demir but the tax number isn't his, so the match by name still gets a warning.
  expect(otherSellerText({ ...typed, taxNumber: '555' }, context)).toContain('vergi no 555');
});

test('an order is linked to an invoice of its own wholesaler, and gives the prices to compare', () => {
  const draft = {
    ...newInvoiceDraft('demir', now),
    orderId: 'o1',
    lines: linesOf({ stokId: 'vana', birimFiyat: 95 }),
  };
  const line = draft.lines[0]!;
  expect(priceUnlikeOrder(line, draft, context)).toEqual({ price: 95, orderPrice: 90 });
  const unpriced = linesOf({ stokId: 'vana' });
  // A line without a price is not a price of zero, so there is nothing to compare.
  expect(priceUnlikeOrder(unpriced[0]!, { ...draft, lines: unpriced }, context)).toBeUndefined();
  // The goods cost that now, unless somebody says no.
  const unticked = { ...draft, keptCosts: ['vana'] };
  // The cost is corrected by default; keptCosts lists the cards whose cost is to stay.
  expect([draft, unticked].map((one) => correctsCost(line, one, context))).toEqual([true, false]);
  // A price per box says nothing about the cost of a piece, so another unit than the card's rules
  // it out.
  expect(correctsCost({ ...line, birim: 'kutu' }, draft, context)).toBe(false);
  const other = chooseSupplier(unticked, '');
  // Order and kept costs belong to the old supplier, so changing him clears both. Choosing the
  // same one again gives back the very same draft and loses nothing.
  expect(other).toMatchObject({ orderId: '', keptCosts: [] });
  expect(correctsCost(line, other, context)).toBe(false);
  // Even with the id forced back in, an order counts as linked only for its own wholesaler.
  expect(linkedOrder({ ...other, orderId: 'o1' }, context)).toBeUndefined();
  expect(chooseSupplier(draft, 'demir')).toBe(draft);

  const order = context.orders[0]!;
  expect(takesInvoice(order, [])).toBe(true);
  // An order takes one invoice: a faturaId on it, or its being cancelled, rules it out.
  expect(takesInvoice({ ...order, faturaId: 'numarasiz' }, [])).toBe(false);
  expect(takesInvoice({ ...order, durum: 'iptal' }, [])).toBe(false);
});

test('an invoice without an order asks about one that its goods may come with', () => {
  const order = (id: string, stored: Fields, receivedAt?: Date) => ({
    ...purchase.read(id, { tedarikciId: 'demir', kalemler: [{ stokId: 'vana' }], ...stored }, now),
    kabuller: receivedAt ? [{ tarih: receivedAt, alanAd: 'Can', satirlar: [], not: '' }] : [],
  });
  // One product in common is enough: the order doesn't hold the first line's card, only the
  // second's.
  const lines = linesOf({ stokId: 'boru' }, { stokId: 'vana' });
  const done = { durum: 'tamam' };
  const open = { durum: 'siparis' };
  // Each case names the order to be found, then the orders in the sequence they are offered. Of
  // two open ones the first wins. A finished one counts only if its goods came lately: 1 December
  // is 29 days before now and fits, 29 November is 31 and doesn't. An order that shares no goods
  // is passed over, and an empty card id matches nothing.
  const cases: [string | undefined, ...ReturnType<typeof order>[]][] = [
    ['newer', order('newer', { durum: 'kismen' }), order('older', open)],
    ['lately', order('long ago', done, momentAt(2026, 11, 29)), order('lately', done, momentAt(2026, 12, 1))],
    [undefined, order('never received', done), order('of others', { ...open, tedarikciId: 'ege' })],
    [undefined, order('other goods', { ...open, kalemler: [{ stokId: 'conta' }, { stokId: '' }] })],
  ];
  for (const [expected, ...orders] of cases) {
    expect(likelyOrder({ lines }, 'demir', { orders }, now)?.order.id).toBe(expected);
  }
  // A negative quantity sends goods back, so no delivery is looked for although the open order has
  // that very card.
  const returned = linesOf({ stokId: 'vana', miktar: -1 });
  expect(likelyOrder({ lines: returned }, 'demir', context, now)).toBeUndefined();
});

test('only files that can be an invoice are sent', () => {
  const file = (name: string, size = 9, type = '') => ({ name, size, type });
  expect(mediaTypeOfInvoice(file('FATURA.PDF'))).toBe('application/pdf');
  expect(mediaTypeOfInvoice(file('foto.jpeg'))).toBe('image/jpeg');
  // Without an ending the name says nothing, so the type given with the file decides, and both
  // names for XML become one.
  expect(mediaTypeOfInvoice(file('12345', 9, 'application/xml'))).toBe('text/xml');
  // The limit itself is allowed: 8 × 1,024 × 1,024 is 8,388,608 bytes, and one byte more is
  // refused.
  const problems = [
    file('a.xml', 8_388_608),
    file('a.xml', 8_388_609),
    file('a.xml', 0),
    file('fatura.zip'),
  ].map(problemOfInvoiceFile);
  expect(problems).toEqual([
    '',
    'Dosya en çok 8 MB olabilir.',
    'Dosya boş; başka dosya seç.',
    'Bu dosya okunamaz; PDF, XML ya da fotoğraf seç.',
  ]);
});
