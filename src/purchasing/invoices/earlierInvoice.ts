import { formatDateLong } from '#/kit/text/dates';
import { toLowerCaseTr, toUpperTr } from '#/kit/text/turkish';
import type { PurchaseInvoiceRecord } from '#/model/purchaseInvoice';
import type { SupplierRecord } from '#/model/supplier';

/** Wholesalers write their own name in many ways: "DEMİR TOPTAN LTD." is "Demir Toptan Ltd". */
export const foldNameKey = (name: string) => toLowerCaseTr(name).replace(/[^a-z0-9ğüşıöç]/g, '');

/** "gib 2026…" is "GIB2026…": a number has no Turkish letters, whatever the keyboard made of its I. */
export const normalizeInvoiceNumber = (number: string) =>
  toUpperTr(number.replace(/\s+/g, '')).replaceAll('İ', 'I');

export const matchesReadWholesaler = (supplier: SupplierRecord, name: string, taxNumber: string) =>
  (taxNumber !== '' && supplier.vkn === taxNumber) ||
  (foldNameKey(name) !== '' && foldNameKey(supplier.ad) === foldNameKey(name));

interface InvoiceSender {
  /** "" for a wholesaler who isn't recorded yet. */
  id: string;
  ad: string;
  vkn: string;
}

/**
 * The same number from the same wholesaler, by whichever of his marks. Also one that is void: it keeps its place, so
 * the right one needs another.
 */
export function findDuplicateInvoice(
  earlier: readonly PurchaseInvoiceRecord[],
  suppliers: readonly SupplierRecord[],
  number: string,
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
        (name !== '' && foldNameKey(invoice.tedarikciAd) === name)),
  );
  return found.find(({ iptal }) => !iptal) ?? found[0];
}

export function duplicateInvoiceMessage({ olusturma, tarih, giren, iptal }: PurchaseInvoiceRecord): string {
  const by = giren ? `, ${giren}` : '';
  const state = iptal ? 'girilip iptal edilmiş' : 'girilmiş';
  return `Bu fatura daha önce ${state}: ${formatDateLong(olusturma ?? tarih)}${by}.`;
}
