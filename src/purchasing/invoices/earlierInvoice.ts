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

/** The same number from the same wholesaler, by whichever of his marks. */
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
  return earlier.find(
    (invoice) =>
      normalizeInvoiceNumber(invoice.faturaNo) === key &&
      ((sender.id !== '' && invoice.tedarikciId === sender.id) ||
        (sender.vkn !== '' && taxNumberOf(invoice.tedarikciId) === sender.vkn) ||
        (name !== '' && foldNameKey(invoice.tedarikciAd) === name)),
  );
}

export function duplicateInvoiceMessage({ olusturma, tarih, giren }: PurchaseInvoiceRecord): string {
  const by = giren ? `, ${giren}` : '';
  return `Bu fatura daha önce girilmiş: ${formatDateLong(olusturma ?? tarih)}${by}.`;
}
