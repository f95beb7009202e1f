/*
 * Pins down the sums behind the goods-in form: paid amount from quantity and price, unit price
 * from paid amount, and the entry that is finally booked. Each case opens a form as the dialog
 * does, lays the typed fields over it and reads one result. Expected amounts are the texts of the
 * fields, with a dot between thousands.
 */
import { expect, test } from 'vitest';
import { type StockCardRecord, stockCard } from '#/model/stockCard';
import {
  fillPaidAmount,
  fillUnitPriceFromPaid,
  type GoodsInForm,
  goodsInEntry,
  openGoodsIn,
} from '#/stock/goodsIn/goodsInForm';

/**
 * VAT is 20 percent in each case, but only counts where isTeam is true.
 */
const goods = (fields: Partial<StockCardRecord>, isTeam = false, asksPrice = true) => ({
  card: { ...stockCard.read('vida', {}, new Date(0)), kdv: 20, ...fields },
  asksPrice,
  isTeam,
});
/**
 * 900 / 100 is exactly the piece price of 9, so the price of the box still holds.
 */
const boxes = { paketAdi: 'kutu', paketMiktari: 100, paketFiyati: 900, alisFiyati: 9 };

// Three boxes cost 3 × 900 = 2.700, and with VAT × 1,2 = 3.240. Once the piece price differs from
// that of the box, pieces count: 300 × 10 = 3.000, or 300 × 12 × 1,2 = 4.320. Half a kilo at 101
// is 50,5 and rounds up to 51. Without a price the sum is 0, so the typed 70 stays.
test.each<[string, ReturnType<typeof goods>, Partial<GoodsInForm>, string]>([
  ['boxes at the price of the box', goods(boxes), { miktar: '3' }, '2.700'],
  ['with VAT in a business with staff', goods(boxes, true), { miktar: '3' }, '3.240'],
  ['boxes at another price of the piece', goods(boxes), { miktar: '3', birimFiyat: '10' }, '3.000'],
  ['pieces of what comes in boxes', goods(boxes), { miktar: '3', inPackages: false }, '27'],
  [
    'boxes whose price is older than that of the piece',
    goods({ ...boxes, alisFiyati: 12 }, true),
    { miktar: '3' },
    '4.320',
  ],
  ['half a kilo', goods({ alisFiyati: 101 }), { miktar: '0,5' }, '51'],
  ['nothing known of the price', goods({}), { miktar: '3', odenen: '70' }, '70'],
])('what is paid: %s', (_, bought, typed, paid) => {
  expect(fillPaidAmount({ ...openGoodsIn(bought, true), ...typed }, bought).odenen).toBe(paid);
});

test('the price of a piece follows from what was paid', () => {
  const priceOf = (isTeam: boolean, miktar = '10') => {
    const bought = goods({ alisFiyati: 50 }, isTeam);
    return fillUnitPriceFromPaid({ ...openGoodsIn(bought, true), miktar, odenen: '1.200' }, bought)
      .birimFiyat;
  };
  // 1.200 / 10 is 120, and taking out 20 percent VAT leaves 100. Without a quantity there is
  // nothing to divide by, so the price of the card stays.
  expect([priceOf(true), priceOf(false), priceOf(false, '')]).toEqual(['100', '120', '50']);
});

test('what comes in costs what stands there; without the question nothing is known', () => {
  // The form opens with the expense off, so the typed 100 must not turn up as paid.
  const entryOf = (bought: ReturnType<typeof goods>, typed: Partial<GoodsInForm>) =>
    goodsInEntry({ ...openGoodsIn(bought, false), miktar: '2', odenen: '100', ...typed }, bought);
  const unknown = { quantity: 2, price: 0, paid: 0 };
  expect(entryOf(goods({ alisFiyati: 50 }), {})).toEqual({ ...unknown, price: 50 });
  expect(entryOf(goods({ alisFiyati: 50 }), { birimFiyat: '' })).toEqual(unknown);
  expect(entryOf(goods({ alisFiyati: 50 }), { birimFiyat: '60' })).toEqual({ ...unknown, price: 60 });
  expect(entryOf(goods({ alisFiyati: 50 }, true, false), { birimFiyat: '60' })).toEqual(unknown);
});
