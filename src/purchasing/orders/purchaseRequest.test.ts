/*
 * Tests the texts and data of the request form without drawing it: the estimate and its approval
 * sentence, the rows as proposed and sent, and the message after the server's answer. Amounts pass
 * through plain() first, so they can be compared as ordinary text.
 */
import { expect, test } from 'vitest';
import { plain } from '#/model/samples.test.support';
import { stockCard } from '#/model/stockCard';
import {
  estimateText,
  initPurchaseRequestRow,
  requestedItems,
  requestSentText,
} from '#/purchasing/orders/purchaseRequest';

const card = (id: string, alisFiyati = 0) => stockCard.read(id, { alisFiyati }, new Date());
/**
 * 2.5 × 10 = 25 and 3 × 7 = 21 make the 46 expected below. The last row has no quantity, so its
 * price of 900 adds nothing.
 */
const rows = [
  { card: card('boru'), quantity: '2,5', price: '10' },
  { card: card('vida'), quantity: '3', price: '7' },
  { card: card('bant'), quantity: '', price: '900' },
];

test('the form says what it comes to and who has to approve it', () => {
  // Limits of 46 and 45 stand on both sides of the rule: only an estimate above the limit needs
  // approval, an equal one doesn't.
  const said = (limit: number, isOwner = false, seesCosts = true) =>
    plain(estimateText(rows, { seesCosts, isOwner, limit }));
  expect(said(46)).toBe('Tahmini tutar 46 ₺ (KDV hariç). Sınırın altında; onay gerekmez.');
  expect(said(45)).toBe('Tahmini tutar 46 ₺ (KDV hariç). Sınırı aştığı için onaya gider.');
  expect(said(45, true)).toMatch(/Kendi talebin onaya gitmez/);
  expect(said(45, false, false)).not.toContain('46');
  // The server takes the last price where none is typed.
  const unpriced = [{ card: card('bant', 33), quantity: '1000', price: '' }];
  // 1000 × the last price of 33 = 33,000, above the limit of 25,000.
  const estimate = estimateText(unpriced, { seesCosts: true, isOwner: false, limit: 25_000 });
  expect(plain(estimate)).toBe('Tahmini tutar 33.000 ₺ (KDV hariç). Sınırı aştığı için onaya gider.');
  // Without a purchase price the selling price steps in: 10 × 9000 = 90,000.
  const neverBought = stockCard.read('klima', { satisFiyati: 9000 }, new Date());
  const sold = [{ card: neverBought, quantity: '10', price: '' }];
  expect(plain(estimateText(sold, { seesCosts: true, isOwner: false, limit: 25_000 }))).toContain(
    '90.000 ₺ (KDV hariç). Sınırı aştığı',
  );
});

test('what is sent reads back as it was proposed; prices only from who may see them', () => {
  // The dot in "1.250" groups thousands and has to be read back as 1250.
  expect(initPurchaseRequestRow(card('boru', 1250), 2.5)).toMatchObject({ quantity: '2,5', price: '1.250' });
  expect(requestedItems([initPurchaseRequestRow(card('boru', 1250), 2.5), rows[2]!], true)).toEqual([
    { stokId: 'boru', miktar: 2.5, birimFiyat: 1250 },
  ]);
  // Without the right, birimFiyat is missing altogether, although the rows hold prices.
  expect(requestedItems(rows, false)).toEqual([
    { stokId: 'boru', miktar: 2.5 },
    { stokId: 'vida', miktar: 3 },
  ]);
});

// The amount is told only when approval is needed, so the 40 of the first case doesn't appear.
test.each([
  [{ ids: ['a'], durum: 'onaylandi', tutar: 40 }, 'Talep açıldı; sipariş verilecek.'],
  [{ ids: ['a'], durum: 'onayda' }, 'Talep onaya gitti.'],
  [
    { ids: ['a', 'b', 'c'], durum: 'onayda', tutar: 12000 },
    '3 talep (toptancıya göre ayrıldı) onaya gitti (12.000 ₺).',
  ],
])('the server answered %o', (answer, text) => {
  expect(plain(requestSentText(answer))).toBe(text);
});
