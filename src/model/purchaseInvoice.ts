import { roundAwayFromZero, sumOf } from '#/kit/text/numbers';
import { cancellation } from '#/model/cancellation';
import { isSameMaterialLine, type MaterialLine } from '#/model/materialLine';
import {
  date,
  dateOrNow,
  decimal,
  decimalOr,
  Field,
  listOf,
  type PartValue,
  part,
  type RecordOf,
  record,
  text,
  textOr,
  textOrNull,
  texts,
  truth,
  typedText,
  whole,
  wholeOr,
} from '#/model/record';
import { usualVatRate } from '#/model/vat';

const line = part({
  ad: typedText,
  /** Null while it matches no card. */
  stokId: textOrNull.leftOutWhenEmpty,
  miktar: decimalOr(1),
  birim: textOr('adet'),
  /** Without VAT, as the total. */
  birimFiyat: whole,
  kdvOrani: wholeOr(usualVatRate),
  /** As printed; 3 pieces for 38 lira have no whole price. Null takes quantity times price. */
  tutar: new Field<number | null>((stored, now, document) => {
    const total = whole.read(stored, now, document);
    return total >= 1 ? total : null;
  }),
  /** The average cost follows what the invoice says more or less than the order. */
  maliyetDuzelt: truth.leftOutWhenEmpty,
  /** The wholesaler's code, and the buyer's, as printed. */
  kod: text.leftOutWhenEmpty,
  aliciKodu: text.leftOutWhenEmpty,
  barkod: text.leftOutWhenEmpty,
});
export type StockLineRecord = PartValue<typeof line>;

export const invoiceLineTotal = ({ tutar, miktar, birimFiyat }: StockLineRecord) =>
  tutar ?? roundAwayFromZero(miktar * birimFiyat);

interface Billed {
  quantity: number;
  /** Of one piece, unrounded: the total over the quantity, so that 3 pieces for 38 lira add up. Free ones lower it. */
  price: number;
}

/** What an invoice bills of a product, on however many lines it stands. */
export function billedOf(
  invoiced: readonly StockLineRecord[],
  product: Pick<MaterialLine, 'ad' | 'birim' | 'stokId'>,
  { withVat = false } = {},
): Billed {
  const own = invoiced.filter((one) => one.miktar > 0 && isSameMaterialLine(one, product));
  const quantity = sumOf(own, (one) => one.miktar);
  const vatOf = ({ kdvOrani }: StockLineRecord) => (withVat ? Math.max(kdvOrani, 0) / 100 : 0);
  const paid = sumOf(own, (one) => invoiceLineTotal(one) * (1 + vatOf(one)));
  return { quantity, price: quantity > 0 ? paid / quantity : 0 };
}

const lines = listOf(line);
/** A stored line always carries its total. */
const invoiceLines = new Field<StockLineRecord[]>(lines.read, (entries) =>
  lines.write(entries.map((entry) => ({ ...entry, tutar: invoiceLineTotal(entry) }))),
);

const shortfall = part({
  ad: text,
  birim: text,
  beklenen: decimal,
  alinan: decimal,
  eksik: decimal,
  tutar: whole,
});
export type InvoiceShortfallLine = PartValue<typeof shortfall>;

/** A wholesaler's invoice. Written once at booking; what arrived of it, and that it is void, the server adds. */
export const purchaseInvoice = record({
  tedarikciId: typedText,
  tedarikciAd: typedText,
  faturaNo: typedText,
  tarih: dateOrNow,
  kalemler: invoiceLines,
  kdvToplam: whole,
  genelToplam: whole,
  /** The photo or PDF it was read from; "" when typed. */
  dosya: text,
  giren: text,
  /** The order that its goods come with; "" also when the depot takes them all in by themselves. */
  siparisId: new Field<string>((stored, now, document) =>
    text.read(document.talepId, now, document) ? '' : text.read(stored, now, document),
  ).leftOutWhenEmpty,
  durum: textOr('mal-bekliyor'),
  alanAd: text,
  alinmaTarihi: date,
  eksikler: listOf(shortfall),
  eksikTutar: whole,
  siparisFarklari: new Field((stored, now, document) =>
    texts.read(stored, now, document).filter((sentence) => sentence !== ''),
  ),
  kabulNotu: typedText,
  olusturma: date,
  /** Its debt was cancelled: it was entered wrongly, and counts no more. */
  iptal: cancellation,
});
export type PurchaseInvoiceRecord = RecordOf<typeof purchaseInvoice>;
