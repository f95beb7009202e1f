import { expect, test } from 'vitest';
import {
  choicesFor,
  type PaymentForm,
  partialAmountError,
  paymentBesideTotal,
  paymentConfirmLabel,
  paymentProblem,
  smallRestNote,
  vatInAmountNote,
} from '#/cash/payment/paymentOutcome';
import { plain } from '#/model/samples.test.support';

const question = {
  title: 'Satış oldu',
  total: 2500,
  most: 2500,
  isNewSale: true,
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

const part = (amountText: string) => ({ ...form, choice: 'Bir kısmı alındı', amountText }) as const;
const later = { ...question, isNewSale: false };

test('of a new sale a part is never more than the whole; later money may be', () => {
  expect(partialAmountError(part('2.501'), question)).toBe('Satış tutarından fazla: en çok 2.500\u00a0₺');
  expect(partialAmountError(part('2.500'), question)).toBeNull();
  expect(partialAmountError(part('2.501'), later)).toBeNull();
  expect(paymentConfirmLabel(part('2.501'), later)).toBe('2.501\u00a0₺ nakit alındı olarak kaydet');
});

test('who pays VAT before its invoice gives more than the price, up to what VAT may be', () => {
  const withVat = { ...question, most: 3000 };
  expect(choicesFor(question)).toEqual(['Tamamı alındı', 'Bir kısmı alındı', 'Sonra alınacak']);
  expect(choicesFor({ ...withVat, isNewSale: false })).toEqual([
    'Tamamı alındı',
    'KDV dahil alındı',
    'Bir kısmı alındı',
  ]);
  const all = { ...form, choice: 'KDV dahil alındı' } as const;
  expect(plain(paymentConfirmLabel(all, withVat))).toBe('3.000 ₺ nakit alındı olarak kaydet');
  const told = (amount: string) =>
    [vatInAmountNote, partialAmountError]
      .map((text) => text(part(amount), withVat))
      .map((text) => text && plain(text));
  expect(told('2.500')).toEqual([null, null]);
  expect(told('2.900')).toEqual(['Fiyatın üstündeki 400 ₺ KDV sayılır.', null]);
  expect(told('3.001')).toEqual([null, 'Satış tutarından fazla: en çok 3.000 ₺']);
});

test('who lets the customer off with a small rest reads how it leaves the books', () => {
  expect(plain(smallRestNote(2481, 2500))).toBe(
    '19 ₺ borç kalır. Almayacaksan onu da "Diğer" ile ödendi yaz, Kasa\'ya 19 ₺ gider gir.',
  );
  for (const paid of [0, 2375, 2500, 2600]) expect(smallRestNote(paid, 2500)).toBe('');
});

test.each<[Partial<PaymentForm>, total: number, said: string]>([
  [{ choice: 'Tamamı alındı' }, 2500, 'tamamı nakit alındı'],
  [{ choice: 'Tamamı alındı', method: 'Diğer' }, 2500, 'tamamı alındı'],
  [{ choice: 'Tamamı alındı' }, 0, ''],
  [{ ...part('500'), method: 'Havale' }, 2500, '500 ₺ havaleyle alındı'],
  [part(''), 2500, ''],
  [part('2.501'), 2500, ''],
  [{ choice: 'Sonra alınacak' }, 2500, 'ödeme sonra'],
])('beside the total of a new job: %j of %d', (changes, total, said) => {
  expect(plain(paymentBesideTotal({ ...form, ...changes }, total))).toBe(said);
});
