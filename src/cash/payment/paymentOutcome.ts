import { enteredAmount, formatLira } from '#/kit/text/money';
import { type PaymentMethod, validateWholesalerPos } from '#/model/collection';
import type { CustomerPayment } from '#/model/customerPayment';

export const paymentChoices = ['Tamamı alındı', 'Bir kısmı alındı', 'Sonra alınacak'] as const;
const withVat = 'KDV dahil alındı';
export type PaymentChoice = (typeof paymentChoices)[number] | typeof withVat;

/** What is asked when a sale is made, and again when more money comes. */
export interface PaymentQuestion {
  title: string;
  total: number;
  /** With the VAT that no invoice asks for yet; the same as `total` where there is none. */
  most: number;
  /** The sale is made with the answer: its money may come later, and more than the price is a slip. */
  isNewSale: boolean;
  initialChoice: PaymentChoice | null;
  /** Why money may not be taken yet. */
  notice?: string | undefined;
}

export interface PaymentForm {
  choice: PaymentChoice | null;
  /** Of a partial payment, as typed. */
  amountText: string;
  method: PaymentMethod;
  wholesaler: CustomerPayment['wholesaler'];
}

export const choicesFor = ({ total, most, isNewSale }: PaymentQuestion): PaymentChoice[] => [
  'Tamamı alındı',
  ...(most > total ? ([withVat] as const) : []),
  'Bir kısmı alındı',
  ...(isNewSale ? (['Sonra alınacak'] as const) : []),
];

export function paidAmount(
  { choice, amountText }: PaymentForm,
  { total, most }: Pick<PaymentQuestion, 'total' | 'most'>,
): number {
  if (choice === 'Tamamı alındı') return total;
  if (choice === withVat) return most;
  return choice === 'Bir kısmı alındı' ? enteredAmount(amountText) : 0;
}

export function partialAmountError(form: PaymentForm, question: PaymentQuestion): string | null {
  const { most, isNewSale } = question;
  return isNewSale && paidAmount(form, question) > most
    ? `Satış tutarından fazla: en çok ${formatLira(most)}`
    : null;
}

/** Why more than the price can be right. */
export function vatInAmountNote(form: PaymentForm, { total, most }: PaymentQuestion): string | null {
  const above = paidAmount(form, { total, most }) - total;
  return above > 0 && above <= most - total ? `Fiyatın üstündeki ${formatLira(above)} KDV sayılır.` : null;
}

/**
 * A rest that hardly anybody goes on asking for would be owed for ever: the price of a sale, or of a job that the
 * customer has signed, can't be lowered afterwards.
 */
export function smallRestNote(paid: number, total: number): string {
  const rest = total - paid;
  if (rest < 1 || rest * 20 >= total) return '';
  const left = formatLira(rest);
  return `${left} borç kalır. Almayacaksan onu da "Diğer" ile ödendi yaz, Kasa'ya ${left} gider gir.`;
}

const methodWords: Record<PaymentMethod, string> = {
  Nakit: ' nakit',
  Havale: ' havaleyle',
  Kart: ' kartla',
  'Kart taksit': ' taksitle',
  'Toptancı POS': ' toptancı POS ile',
  Diğer: '',
};

/** "2.500 ₺ nakit alındı olarak kaydet": the button says what will stand in the books. */
export function paymentConfirmLabel(form: PaymentForm, question: PaymentQuestion): string {
  if (form.choice === 'Sonra alınacak') return 'Satışı kaydet, ödeme sonra';
  const amount = paidAmount(form, question);
  if (!form.choice || partialAmountError(form, question)) return 'Kaydet';
  if (form.choice === 'Bir kısmı alındı' && amount < 1) return 'Kaydet';
  return `${received(formatLira(amount), form)} olarak kaydet`;
}

const received = (what: string, { method }: PaymentForm) => `${what}${methodWords[method]} alındı`;

/** "tamamı nakit alındı": what is booked with a new job of this total. "" where it is nothing, or can't be yet. */
export function paymentBesideTotal(form: PaymentForm, total: number): string {
  if (total <= 0) return '';
  if (form.choice === 'Tamamı alındı') return received('tamamı', form);
  if (form.choice === 'Sonra alınacak') return 'ödeme sonra';
  const amount = paidAmount(form, { total, most: total });
  return amount >= 1 && amount <= total ? received(formatLira(amount), form) : '';
}

/** What is still missing; null when the answer can be given. */
export function paymentProblem(form: PaymentForm, question: PaymentQuestion): string | null {
  const amount = paidAmount(form, question);
  if (form.choice === 'Bir kısmı alındı' && amount < 1) return 'Alınan tutarı yaz.';
  return amount >= 1 ? validateWholesalerPos(form.method, form.wholesaler) : null;
}
