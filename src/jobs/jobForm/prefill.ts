import type { PaymentForm } from '#/cash/payment/paymentOutcome';
import type { JobForm } from '#/jobs/jobForm/jobForm';
import { clamp } from '#/kit/text/clamp';
import { amountFieldText, enteredAmount, formatLira } from '#/kit/text/money';
import { isNotBlank, joinNonBlankWithDot } from '#/kit/text/phrases';
import { type ContractRecord, chargesVisits } from '#/model/contract';
import { type LineItem, linesTotal } from '#/model/lineItem';
import { type QuoteRecord, quoteNumberLabel } from '#/model/quote';
import { noticeWhileReturnable } from '#/model/withdrawalRight';

/*
 * What a job is known to hold before anybody types. It is read while the form stands open already: what was typed
 * meanwhile stays.
 */

/** The customer pays what the quote says: its discount is taken off the labour, and the rest of it off the goods. */
export function withQuote(form: JobForm, quote: QuoteRecord): JobForm {
  const { indirim, malzemeler } = quote;
  const takesLabour = !isNotBlank(form.iscilik);
  const rest = takesLabour ? clamp(indirim - quote.iscilik, 0, linesTotal(malzemeler)) : 0;
  const discounted =
    takesLabour && indirim >= 1 ? ` (${formatLira(indirim)} indirim işçilikten düşüldü)` : '';
  // The work brings what was bought: from today on the customer may think about it.
  const isReturnable = noticeWhileReturnable(quote, form.tarih, form.tarih) !== undefined;
  return {
    ...form,
    payment: isReturnable ? paidLater(form.payment) : form.payment,
    malzemeler: [...form.malzemeler, ...malzemeler, ...(rest > 0 ? [discountLine(rest)] : [])],
    iscilik: takesLabour ? amountFieldText(Math.max(quote.iscilik - indirim, 0)) : form.iscilik,
    not: withLine(form.not, `Teklif ${quoteNumberLabel(quote)}${discounted}`),
  };
}

/** The customer agreed to more while somebody was there: it is owed beside what the visit was made for. */
export function withMoreWork(form: JobForm, quote: QuoteRecord): JobForm {
  const more = withQuote({ ...form, iscilik: '' }, quote);
  return {
    ...more,
    iscilik: amountFieldText(enteredAmount(form.iscilik) + enteredAmount(more.iscilik)),
    otherWork: [form.otherWork, quote.aciklama].filter(isNotBlank).join(', '),
  };
}

/** A team collects the money of sold work on its sale: taken for the job, it would be asked for a second time. */
export const withSale = (form: JobForm): JobForm => ({
  ...form,
  payment: paidLater(form.payment),
  odemeGunu: null,
});

const paidLater = (payment: PaymentForm): PaymentForm => ({ ...payment, choice: 'Sonra alınacak' });

const discountLine = (amount: number): LineItem => ({
  stokId: null,
  ad: 'İndirim',
  miktar: 1,
  birim: 'adet',
  birimFiyat: -amount,
  birimMaliyet: 0,
});

/** A contract with a fee for each visit names the labour; one that is paid by the year adds nothing. */
export function withVisitFee(form: JobForm, contract: ContractRecord): JobForm {
  if (!chargesVisits(contract)) return form;
  const { ad, ucret } = contract;
  return {
    ...form,
    iscilik: isNotBlank(form.iscilik) ? form.iscilik : amountFieldText(ucret),
    not: withLine(form.not, joinNonBlankWithDot(['Bakım sözleşmesi', ad, 'ziyaret başı ücret'])),
  };
}

const withLine = (text: string, line: string) => {
  if (text.includes(line)) return text;
  return isNotBlank(text) ? `${text.trimEnd()}\n${line}` : line;
};

export const warrantyMonths = [0, 3, 6, 12, 24];

/** Most people give the same warranty on every job. */
export const withWarranty = (form: JobForm, months: number | null): JobForm =>
  months !== null && warrantyMonths.includes(months) ? { ...form, garantiAy: months } : form;
