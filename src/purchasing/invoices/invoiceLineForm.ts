import { parseMoneyText } from '#/kit/text/money';
import { formatDecimalTr, formatNumberTr, roundAwayFromZero } from '#/kit/text/numbers';
import { invoiceLineTotal, type StockLineRecord } from '#/model/purchaseInvoice';
import { formatPriceInput, invoiceLineUnitPrice } from '#/purchasing/invoices/invoiceSums';

/** A line as it is typed. Whichever of price and total is typed, the other follows. */
export interface InvoiceLineForm {
  name: string;
  quantity: string;
  unit: string;
  price: string;
  total: string;
  vat: number;
}

/** The field groups nothing while somebody types: 12.500 without its last digit would be 12,50. */
const priceText = (price: number) => formatPriceInput(price).replaceAll('.', '');

export function invoiceLineForm(line?: StockLineRecord): InvoiceLineForm {
  if (!line) return { name: '', quantity: '1', unit: 'adet', price: '', total: '', vat: 20 };
  const total = invoiceLineTotal(line);
  return {
    name: line.ad,
    quantity: formatDecimalTr(line.miktar),
    unit: line.birim,
    price: total === 0 ? '' : priceText(invoiceLineUnitPrice(line)),
    total: total === 0 ? '' : formatNumberTr(total),
    vat: line.kdvOrani,
  };
}

const numberOf = (typed: string) => Math.max(parseMoneyText(typed) ?? 0, 0);
/** Many phones have only the comma: "12,500" means thousands, as in every money field, and "211,8644" a price. */
const priceOf = (typed: string) => numberOf(typed.replace(/^([1-9]\d{0,2}),(\d{3})$/, '$1$2'));

function withTotal(form: InvoiceLineForm): InvoiceLineForm {
  const total = roundAwayFromZero(numberOf(form.quantity) * priceOf(form.price));
  return { ...form, total: total < 1 ? '' : formatNumberTr(total) };
}
export const typeQuantity = (form: InvoiceLineForm, quantity: string) => withTotal({ ...form, quantity });
export const typePrice = (form: InvoiceLineForm, price: string) => withTotal({ ...form, price });

export function typeTotal(form: InvoiceLineForm, total: string): InvoiceLineForm {
  const quantity = numberOf(form.quantity);
  const typed = numberOf(total);
  const price = quantity > 0 && typed > 0 ? priceText(typed / quantity) : form.price;
  return { ...form, total, price };
}

/** The total counts, since it is what the invoice says: a price of 12,67 can't be stored. */
export function lineFromForm(form: InvoiceLineForm, edited?: StockLineRecord): StockLineRecord {
  const miktar = numberOf(form.quantity) || 1;
  const typedTotal = roundAwayFromZero(numberOf(form.total));
  const total = typedTotal >= 1 ? typedTotal : roundAwayFromZero(miktar * priceOf(form.price));
  return {
    stokId: edited?.stokId ?? null,
    kod: edited?.kod ?? '',
    aliciKodu: edited?.aliciKodu ?? '',
    barkod: edited?.barkod ?? '',
    ad: form.name.trim(),
    miktar,
    birim: form.unit,
    birimFiyat: roundAwayFromZero(total >= 1 ? total / miktar : priceOf(form.price)),
    kdvOrani: form.vat,
    maliyetDuzelt: false,
    tutar: total >= 1 ? total : null,
  };
}
