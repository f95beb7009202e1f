/*
 * Tests the sentences a purchase's page shows: progress per line, entries for deliveries, the
 * value at selling prices, who decided what and the message after a receipt. The last test covers
 * the wholesaler proposed for an order. Most cases start from one partly delivered order and
 * override only the fields they are about.
 */
import { expect, test } from 'vitest';
import { momentAt } from '#/kit/text/calendar';
import { purchase } from '#/model/purchase';
import { stockCard } from '#/model/stockCard';
import { supplier } from '#/model/supplier';
import { receivedText } from '#/purchasing/orders/purchaseActions';
import {
  goodsReceiptEntryText,
  lineProgressText,
  purchaseInformation,
  saleValueText,
} from '#/purchasing/orders/purchaseTexts';
import { usualSupplier } from '#/purchasing/orders/usualSupplier';

const now = momentAt(2026, 3, 5, 10);
/**
 * Has only the toDate method, which is what the record's reader needs from a stored date.
 */
const stamp = { toDate: () => now };
/**
 * Nothing came of Boru in this delivery, so the entry's text leaves that line out.
 */
const receipt = {
  tarih: stamp,
  alanAd: 'Kemal',
  satirlar: [
    { ad: 'Vida', gelen: 18, hasarli: 1 },
    { ad: 'Boru', gelen: 0, hasarli: 0 },
  ],
  not: 'İrsaliye 7',
};
/**
 * The fields come last in the spread, so a test can replace the state, the lines or the
 * deliveries.
 */
const order = (fields: object) =>
  purchase.read(
    'p',
    {
      durum: 'kismen',
      kalemler: [
        { stokId: 'vida', ad: 'Vida', miktar: 20, gelen: 18, hasarli: 1 },
        { stokId: 'boru', ad: 'Boru', birim: 'metre', miktar: 3 },
      ],
      kabuller: [receipt],
      ...fields,
    },
    now,
  );
const progress = (one: ReturnType<typeof order>) => one.kalemler.map((line) => lineProgressText(one, line));

// Before the first delivery the lines stay blank. Of 20 Vida 18 came, so 2 are awaited; the
// damaged one is told separately and doesn't lower that number. Once the order is closed short,
// the same gap reads as missing and no longer as awaited.
test('after the first delivery every line says what came and what is missing', () => {
  expect(progress(order({ kabuller: [] }))).toEqual(['', '']);
  expect(progress(order({}))).toEqual([
    'Gelen 18 adet · hasarlı 1 adet · bekleyen 2 adet',
    'Gelen 0 metre · bekleyen 3 metre',
  ]);
  expect(progress(order({ durum: 'tamam', eksikKapandi: true }))[1]).toBe(
    'Gelen 0 metre · eksik 3 metre (gelmedi)',
  );
  expect(goodsReceiptEntryText(order({}).kabuller[0]!, order({}))).toBe(
    '5 Mart 10:00 · Kemal\nVida: 18 adet sağlam · 1 adet hasarlı\nNot: İrsaliye 7',
  );
});

test('who approves without seeing purchase prices reads what the goods sell for', () => {
  // The ordered quantities count, not those that came: 20 × 12 + 3 × 250 = 990. With no cards
  // there are no selling prices, and the text stays empty.
  const cards = [
    ['vida', 12],
    ['boru', 250],
  ].map(([id, satisFiyati]) => stockCard.read(String(id), { satisFiyati }, now));
  expect(saleValueText(order({}), cards)).toBe(
    'Satış fiyatıyla 990\u00a0₺; alış tutarını patron ve muhasebe görür.',
  );
  expect(saleValueText(order({}), [])).toBe('');
});

// On a refused purchase onaylayanAd is shown as the one who rejected it, followed by the reason.
test('the page tells who decided what', () => {
  expect(purchaseInformation(order({ durum: 'red', onaylayanAd: 'Selim', redSebep: 'Pahalı' }))).toEqual([
    'Reddeden: Selim · Pahalı',
  ]);
  expect(
    purchaseInformation(
      order({
        siparisNo: 'SP-0004',
        tedarikciAd: 'Demir',
        beklenenTarih: stamp,
        eksikKapandi: true,
        not: 'Acele',
      }),
    ),
  ).toEqual([
    'Not: Acele',
    'Sipariş SP-0004 · Demir · teslim 05.03.2026',
    'Eksik gelenler beklenmeden kapatıldı.',
  ]);
});

// An incomplete delivery gets a fixed sentence, so its farklar are not repeated there.
test('a delivery is complete, or the order stays open', () => {
  expect(
    receivedText({ durum: 'tamam', farklar: ['Vida: 1 adet fazla geldi', 'Boru: 1 metre hasarlı'] }),
  ).toBe('Mal teslim alındı, stoğa girdi. Vida: 1 adet fazla geldi; Boru: 1 metre hasarlı');
  expect(receivedText({ durum: 'tamam' })).toBe('Mal teslim alındı, stoğa girdi.');
  expect(receivedText({ durum: 'kismen', farklar: ['Vida: 2 adet eksik'] })).toBe(
    'Gelen stoğa girdi; eksik var, sipariş açık.',
  );
});

// A named wholesaler wins if it is in the list. "gone" isn't, so the cards decide: b supplies
// Vida, 20 of which are ordered, and a only the 3 of Boru. Without cards there is no proposal.
test('an order goes to who was named, else to who sells most of it', () => {
  const suppliers = ['a', 'b'].map((id) => supplier.read(id, {}, now));
  const cards = [
    ['vida', 'b'],
    ['boru', 'a'],
  ].map(([id, tedarikciId]) => stockCard.read(id!, { tedarikciId }, now));
  expect(usualSupplier(order({ tedarikciId: 'a' }), suppliers, cards)?.id).toBe('a');
  expect(usualSupplier(order({ tedarikciId: 'gone' }), suppliers, cards)?.id).toBe('b');
  expect(usualSupplier(order({}), suppliers, [])).toBeUndefined();
});
