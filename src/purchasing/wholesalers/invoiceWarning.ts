/*
 * Picks out the invoices that speak against paying a wholesaler now and words the warnings for the
 * payment dialog. There is at most one for goods not received, one for short deliveries and one
 * for differences from the order, in that sequence; with no cause the list is empty.
 */
import { formatDayMonth } from '#/kit/text/dates';
import { formatLira } from '#/kit/text/money';
import { sumOf } from '#/kit/text/numbers';
import type { PurchaseInvoiceRecord } from '#/model/purchaseInvoice';
import { isReceived } from '#/purchasing/invoices/invoiceTexts';

/** Goods that the depot hasn't taken, or not all of them. */
export const needsAttention = (invoice: PurchaseInvoiceRecord) =>
  !invoice.iptal && (!isReceived(invoice) || invoice.eksikler.length > 0);

/** "A1, 3 Mart, A7, …" */
function invoiceNamesPreview(invoices: readonly PurchaseInvoiceRecord[]): string {
  // An invoice without a number goes by its date. Three are named at most, so a fourth shows only
  // as '…'.
  const names = invoices.slice(0, 3).map(({ faturaNo, tarih }) => faturaNo || formatDayMonth(tarih));
  return [...names, ...(invoices.length > 3 ? ['…'] : [])].join(', ');
}

/** Why a payment should wait, before it is made. */
export function invoiceWarnings(invoices: readonly PurchaseInvoiceRecord[]): string[] {
  const warnings: string[] = [];

  const waiting = invoices.filter((one) => !isReceived(one));
  if (waiting.length > 0) {
    const which = `${invoiceNamesPreview(waiting)} · ${formatLira(sumOf(waiting, (one) => one.genelToplam))}`;
    warnings.push(
      `Malı teslim alınmamış ${waiting.length} fatura var (${which}). Depo mal kabulünü yapmadan ödeme yapma.`,
    );
  }

  // Looks at received invoices only, so none is counted both here and among the waiting ones.
  const short = invoices.filter((one) => isReceived(one) && one.eksikler.length > 0);
  if (short.length > 0) {
    const missing = sumOf(short, (one) => one.eksikTutar);
    // A sum below one lira is left out: 0.40 gives the count and names alone.
    const worth = missing >= 1 ? ` · ${formatLira(missing)} mal gelmedi` : '';
    warnings.push(
      `${short.length} faturanın malı eksik geldi (${invoiceNamesPreview(short)}${worth}). Gelmeyen kısım borçtan düşülmediyse onu ödeme.`,
    );
  }

  // The Set names a difference found on several invoices once. Of five distinct ones, two are
  // spelled out and the rest become '+3 fark'.
  const differences = [...new Set(invoices.flatMap((one) => one.siparisFarklari))];
  if (differences.length > 0) {
    const others = differences.length > 2 ? ` · +${differences.length - 2} fark` : '';
    const first = differences.slice(0, 2).join('; ');
    warnings.push(`Siparişten farklı: ${first}${others}. Ödemeden önce faturayı kontrol et.`);
  }
  return warnings;
}
