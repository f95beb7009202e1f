import { expect, test } from 'vitest';
import { repository } from '#/data/repositoryFor.test.support';
import { momentAt } from '#/kit/text/calendar';
import { cashMovement } from '#/model/cashMovement';
import { purchaseInvoice } from '#/model/purchaseInvoice';
import { paidOnTheSpot, supplierBalance, supplierMovement, unpaidPurchases } from '#/model/supplierMovement';
import type { Fields } from '#/model/writes';
import { matchesSupplierPaymentEntry } from '#/purchasing/wholesalers/cancelSupplierMovement';
import { invoiceWarnings, needsAttention } from '#/purchasing/wholesalers/invoiceWarning';
import { supplierMovementWrites } from '#/purchasing/wholesalers/supplierMovementWrites';

const now = momentAt(2026, 3, 5, 10);
const demir = { id: 'demir', ad: 'Demir Toptan ' };

test('a payment leaves the cash desk in the same moment; goods on account do not', () => {
  const movement = { tutar: 1500, aciklama: ' Mart ', tarih: now, vade: null, now };
  const [paid, expense] = supplierMovementWrites(repository, demir, { ...movement, tur: 'odeme' });
  const kasaId = expense!.path.split('/').at(-1);
  expect(paid).toMatchObject({
    set: { tedarikciId: 'demir', tur: 'odeme', tutar: 1500, aciklama: 'Mart', vade: null, kasaId },
  });
  expect(expense).toMatchObject({
    path: `users/patron/kasa/${kasaId}`,
    set: { gider: true, tutar: 1500, kategori: 'Toptancı ödemesi', aciklama: 'Demir Toptan', tarih: now },
  });
  // What an invoice of another day, also of one to come, is paid with leaves the desk now.
  for (const tarih of [momentAt(2026, 2, 27), momentAt(2026, 3, 6)]) {
    const [, paidNow] = supplierMovementWrites(repository, demir, { ...movement, tur: 'odeme', tarih });
    expect(paidNow).toMatchObject({ set: { tarih, odendi: now } });
  }

  const bought = supplierMovementWrites(repository, demir, { ...movement, tur: 'alis', vade: now });
  expect(bought).toHaveLength(1);
  expect(bought[0]).toMatchObject({ set: { tur: 'alis', vade: now } });
  expect(bought[0]).not.toHaveProperty('set.kasaId');
});

test('an old payment knows its expense by amount, kind and name', () => {
  const payment = supplierMovement.read('o', { tur: 'odeme', tutar: 900 }, now);
  const entry = { gider: true, tutar: 900, kategori: 'Toptancı ödemesi', aciklama: 'Demir Toptan' };
  const matches = (fields: object) =>
    matchesSupplierPaymentEntry(cashMovement.read('k', { ...entry, ...fields }, now), payment, demir.ad);
  expect(matches({})).toBe(true);
  const others = [
    { iptal: true },
    { tutar: 901 },
    { aciklama: 'Ak' },
    { gider: false },
    { kategori: 'Kira' },
  ];
  expect(others.map(matches)).not.toContain(true);
});

test('only what is still owed can be overdue', () => {
  const move = (tur: string, tutar: number, day: number, more: Fields = {}) =>
    supplierMovement.read(
      `${tur} ${day}`,
      { tur, tutar, tarih: { toDate: () => momentAt(2026, 3, day) }, ...more },
      now,
    );
  const account = [
    move('alis', 400, 9),
    move('alis', 300, 8),
    move('odeme', 300, 8),
    move('odeme', 900, 7),
    move('alis', 70, 6, { iptal: true }),
    move('alis', 500, 2),
    move('alis', 600, 1),
  ];
  const unpaid = (some: typeof account) =>
    [...unpaidPurchases(some, supplierBalance(some))].map(({ id }) => id);
  expect(account.filter(paidOnTheSpot(account)).map(({ id }) => id)).toEqual(['alis 8']);
  expect(unpaid(account)).toEqual(['alis 9', 'alis 2']);
  expect(unpaid(account.slice(1))).toEqual(['alis 2']);
  expect(unpaid([move('odeme', 200, 10), ...account.slice(1)])).toEqual([]);
  // Goods that went back settle as money does.
  const withReturn = [move('alis', -300, 10), move('alis', 400, 9), move('alis', 300, 1)];
  expect(unpaid(withReturn)).toEqual(['alis 9']);
});

const invoices = (...documents: Fields[]) =>
  documents.map((fields, index) => purchaseInvoice.read(`f${index}`, fields, now)).filter(needsAttention);
const warnings = (...documents: Fields[]) =>
  invoiceWarnings(invoices(...documents)).map((text) => text.replaceAll('\u00a0', ' '));

test('nobody pays unwarned for goods that the depot does not have', () => {
  expect(warnings({ durum: 'alindi' })).toEqual([]);
  expect(warnings({ faturaNo: 'A1', genelToplam: 100 }, { genelToplam: 1200 })).toEqual([
    'Malı teslim alınmamış 2 fatura var (A1, 5 Mart · 1.300 ₺). Depo mal kabulünü yapmadan ödeme yapma.',
  ]);
  expect(warnings(...['A', 'B', 'C', 'D'].map((faturaNo) => ({ faturaNo })))[0]).toContain(
    '(A, B, C, … · 0 ₺)',
  );

  const short = { durum: 'alindi', faturaNo: 'A1', eksikler: [{ ad: 'Vida', eksik: 2 }] };
  expect(warnings(short)).toEqual([
    '1 faturanın malı eksik geldi (A1). Gelmeyen kısım borçtan düşülmediyse onu ödeme.',
  ]);
  expect(warnings({ ...short, eksikTutar: 80, siparisFarklari: ['x', 'y', 'z', 'x'] })).toEqual([
    '1 faturanın malı eksik geldi (A1 · 80 ₺ mal gelmedi). Gelmeyen kısım borçtan düşülmediyse onu ödeme.',
    'Siparişten farklı: x; y · +1 fark. Ödemeden önce faturayı kontrol et.',
  ]);
});
