import { expect, test } from 'vitest';
import {
  type PaymentForm,
  partialAmountError,
  paymentConfirmLabel,
  paymentProblem,
} from '#/cash/payment/paymentOutcome';

const question = {
  title: 'Satış oldu',
  total: 2500,
  overLimitLabel: 'Kalandan fazla',
  allowsLater: true,
  initialChoice: null,
};
const form = { choice: null, amountText: '', method: 'Nakit', wholesaler: undefined } as const;
const noWholesaler = 'Kart hangi toptancının cihazından çekildi? Toptancıyı seç.';

test.each<[Partial<PaymentForm>, label: string, problem: string | null]>([
  [{}, 'Kaydet', null],
  [{ choice: 'Tamamı alındı' }, '2.500\u00a0₺ nakit alındı olarak kaydet', null],
  [
    { choice: 'Tamamı alındı', method: 'Toptancı POS' },
    '2.500\u00a0₺ toptancı POS ile alındı olarak kaydet',
    noWholesaler,
  ],
  [{ choice: 'Bir kısmı alındı' }, 'Kaydet', 'Alınan tutarı yaz.'],
  [
    { choice: 'Bir kısmı alındı', amountText: '250,60', method: 'Kart taksit' },
    '251\u00a0₺ taksitle alındı olarak kaydet',
    null,
  ],
  [{ choice: 'Bir kısmı alındı', amountText: '2.501' }, 'Kaydet', null],
  [{ choice: 'Sonra alınacak', method: 'Toptancı POS' }, 'Satışı kaydet, ödeme sonra', null],
])('%j', (changes, label, problem) => {
  const filled = { ...form, ...changes };
  expect(paymentConfirmLabel(filled, question)).toBe(label);
  expect(paymentProblem(filled, question)).toBe(problem);
});

test('a part is never more than the whole', () => {
  const part = (amountText: string) =>
    partialAmountError({ ...form, choice: 'Bir kısmı alındı', amountText }, question);
  expect(part('2.501')).toBe('Kalandan fazla: en çok 2.500\u00a0₺');
  expect(part('2.500')).toBeNull();
});
