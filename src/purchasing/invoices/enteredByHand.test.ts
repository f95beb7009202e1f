/*
 * Checks which hand-made stock entries count as possibly delivered with an invoice, and how goods
 * already in stock reduce the billed lines. Records come from the models' readers, and the dates
 * that matter are laid over them afterwards. The table holds one fixed invoice against varying
 * movements and earlier invoices; the last test rests on quantities alone.
 */
import { expect, test } from 'vitest';
import { momentAt } from '#/kit/text/calendar';
import { purchaseInvoice } from '#/model/purchaseInvoice';
import { now } from '#/model/samples.test.support';
import { firstUpload } from '#/model/stockCard';
import { stockMovement } from '#/model/stockMovement';
import { enteredByHand, goodsStillToCome } from '#/purchasing/invoices/enteredByHand';

const january = (day: number, hour = 12) => momentAt(2027, 1, day, hour);
const entered = (tarih: Date, aciklama = '', stokId = 'vana') => ({
  ...stockMovement.read('h', { stokId, miktar: 10, aciklama }, now),
  tarih,
});
const billing = (stokId: string, miktar = 25) =>
  purchaseInvoice.read('f', { kalemler: [{ ad: 'Vana', stokId, miktar }] }, now);
const earlier = (olusturma: Date, fields = {}) => ({ ...billing('vana'), olusturma, ...fields });
const cancelled = { iptal: { sebep: 'Yanlış', eden: 'Ada', tarih: null } };

// The invoice is of 5 January, 15:00. An uploaded list counts as old stock if it is from before
// midnight of that day: noon on the 4th drops out, 08:00 on the 5th stays.
test.each([
  ['on the day before the invoice', entered(january(4)), [], true],
  ['another product', entered(january(4), '', 'boru'), [], false],
  ['what lay there when the list was uploaded', entered(january(4), firstUpload), [], false],
  ['a list of the same morning', entered(january(5, 8), firstUpload), [], true],
  ['billed since by another invoice', entered(january(4)), [earlier(january(4, 18))], false],
  ['after another invoice', entered(january(4)), [earlier(january(3))], true],
  ['billed by one that was cancelled', entered(january(4)), [earlier(january(4, 18), cancelled)], true],
])('what may have come with an invoice: %s', (_, movement, invoices, mayBe) => {
  const invoice = { lines: billing('vana').kalemler, date: january(5, 15) };
  expect(enteredByHand([movement], invoice, invoices)).toHaveLength(mayBe ? 1 : 0);
});

test('what is there doesn’t come again, on however many lines it is billed', () => {
  // 20 vana are in stock. The line of 4 is covered and leaves 16, so the line of 25 keeps 9; boru
  // has no stock and stays at 3.
  const lines = [billing('vana', 4), billing('boru', 3), billing('vana', 25)].flatMap((one) => one.kalemler);
  const inStock = [entered(january(4)), entered(january(3))];
  const left = goodsStillToCome(lines, inStock).map(({ stokId, miktar }) => [stokId, miktar]);
  expect(left).toEqual([
    ['boru', 3],
    ['vana', 9],
  ]);
});
