import { expect, test } from 'vitest';
import { quote } from '#/model/quote';
import { refundedTotal } from '#/model/refund';

test('what was refunded is summed without cancelled refunds; older records have only the sum', () => {
  const refunded = (fields: object) => refundedTotal(quote.read('q', { ...fields }, new Date()));
  expect(refunded({ iadeler: [{ tutar: 500 }, { tutar: 300, iptal: true }, 'x'], iadeEdilen: 9 })).toBe(500);
  expect(refunded({ iadeEdilen: 700 })).toBe(700);
  expect(refunded({})).toBe(0);
});
