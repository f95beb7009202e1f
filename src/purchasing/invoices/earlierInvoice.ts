import { formatDateLong } from '#/kit/text/dates';
import { isNotBlank } from '#/kit/text/phrases';
import { searchKey, toLowerCaseTr, toUpperTr } from '#/kit/text/turkish';
import type { PurchaseInvoiceRecord, StockLineRecord } from '#/model/purchaseInvoice';
import type { SupplierRecord } from '#/model/supplier';
import { invoiceSums } from '#/purchasing/invoices/invoiceSums';

/** Wholesalers write their own name in many ways: "DEMİR TOPTAN LTD." is "Demir Toptan Ltd". */
export const foldNameKey = (name: string) => toLowerCaseTr(name).replace(/[^a-z0-9ğüşıöç]/g, '');

/** "gib 2026…" is "GIB2026…": a number has no Turkish letters, whatever the keyboard made of its I. */
export const normalizeInvoiceNumber = (number: string) =>
  toUpperTr(number.replace(/\s+/g, '')).replaceAll('İ', 'I');

export const matchesReadWholesaler = (supplier: SupplierRecord, name: string, taxNumber: string) =>
  (taxNumber !== '' && supplier.vkn === taxNumber) ||
  (foldNameKey(name) !== '' && foldNameKey(supplier.ad) === foldNameKey(name));

/**
 * "Ege Soğutma" is who people call "EGE SOĞUTMA SANAYİ VE TİCARET LTD. ŞTİ."; undefined when it may be several. Whoever
 * has a tax number is recognised by that.
 */
export function likelyWholesaler(
  suppliers: readonly SupplierRecord[],
  name: string,
): SupplierRecord | undefined {
  const read = `${searchKey(name)} `;
  const found = suppliers.filter(({ ad, vkn }) => {
    const called = searchKey(ad);
    return !vkn && called !== '' && read.startsWith(`${called} `);
  });
  return found.length === 1 ? found[0] : undefined;
}

interface InvoiceSender {
  /** "" for a wholesaler who isn't recorded yet. */
  id: string;
  ad: string;
  vkn: string;
}

/** "EGE2026000000077": three signs, the year, and a number of its sender's. */
export const electronicNumber = /^[A-Z0-9]{3}20\d{11}$/;

/** Rounding explains one lira a line. */
function isSameSum({ genelToplam, kalemler }: PurchaseInvoiceRecord, lines: readonly StockLineRecord[]) {
  const difference = Math.abs(genelToplam - invoiceSums(lines).grand);
  return difference <= Math.max(kalemler.length, lines.length);
}

/**
 * The same number from the same wholesaler, by whichever of his marks. Also one that is void: it keeps its place, so
 * the right one needs another.
 *
 * Who typed an invoice may have called its wholesaler otherwise than the file does. So an electronic number counts
 * whoever sent it, as long as nothing says that there are two: small firms all begin at the same one.
 */
export function findDuplicateInvoice(
  earlier: readonly PurchaseInvoiceRecord[],
  suppliers: readonly SupplierRecord[],
  { number, lines }: { number: string; lines: readonly StockLineRecord[] },
  sender: InvoiceSender,
): PurchaseInvoiceRecord | undefined {
  const key = normalizeInvoiceNumber(number);
  if (key === '') return undefined;
  const name = foldNameKey(sender.ad);
  const taxNumberOf = (id: string) => suppliers.find((one) => one.id === id)?.vkn;
  const found = earlier.filter(
    (invoice) =>
      normalizeInvoiceNumber(invoice.faturaNo) === key &&
      ((sender.id !== '' && invoice.tedarikciId === sender.id) ||
        (sender.vkn !== '' && taxNumberOf(invoice.tedarikciId) === sender.vkn) ||
        (name !== '' && foldNameKey(invoice.tedarikciAd) === name) ||
        (electronicNumber.test(key) &&
          !(sender.vkn && taxNumberOf(invoice.tedarikciId)) &&
          isSameSum(invoice, lines))),
  );
  return found.find(({ iptal }) => !iptal) ?? found[0];
}

export function duplicateInvoiceMessage(invoice: PurchaseInvoiceRecord): string {
  const { tedarikciAd, olusturma, tarih, giren, iptal } = invoice;
  const state = iptal ? 'girilip iptal edilmiş' : 'girilmiş';
  const which = [tedarikciAd, formatDateLong(olusturma ?? tarih), giren].filter(isNotBlank).join(', ');
  return `Bu fatura daha önce ${state}: ${which}.`;
}
