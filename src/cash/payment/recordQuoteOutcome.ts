import { PaymentOutcomeSheet } from '#/cash/payment/PaymentOutcomeSheet';
import type { PaymentChoice } from '#/cash/payment/paymentOutcome';
import { saleWrites } from '#/cash/payment/quotePaymentWrites';
import { recordQuotePayment } from '#/cash/payment/recordQuotePayment';
import { asItStands } from '#/data/asItStands';
import { trackPendingWrite } from '#/data/pendingWrites';
import { newId } from '#/data/query';
import { quoteAsOfNow } from '#/data/quoteQueries';
import type { DataRepository } from '#/data/repository';
import { showSnackMessage } from '#/kit/dialogs/showSnackMessage';
import { openDialog } from '#/kit/pages/pageStack';
import { formatLira } from '#/kit/text/money';
import type { CustomerPayment } from '#/model/customerPayment';
import {
  afterDiscount,
  isHeldForApproval,
  isQuoteDraftOrSent,
  isRetailSale,
  type QuoteRecord,
  quoteNetTotal,
} from '#/model/quote';
import { mostToPay } from '#/model/quoteBalance';
import { withdrawalRightNotice } from '#/model/withdrawalRight';

/** The customer has bought, and paid so much. */
function recordSale(repository: DataRepository, quote: QuoteRecord, payment: CustomerPayment): void {
  const writes = saleWrites(quote, { repository, newId, now: new Date() });
  // A batch of its own: where a colleague made the sale first, the second one is refused, but not its money. It goes
  // first, so that the page never shows a sale without it.
  if (payment.amount > 0) recordQuotePayment(repository, quote, payment);
  trackPendingWrite(writes, 'Teklif sonucu', 'teklif bu arada sonuçlanmış ya da yenilenmiş');
}

function salePaymentPreset(quote: QuoteRecord): PaymentChoice | null {
  if (quote.isyeriDisi) return 'Sonra alınacak';
  return isRetailSale(quote) ? 'Tamamı alındı' : null;
}

/** Makes a sale of a quote and takes what the customer pays at once. True when it was made. */
export async function recordRetailSalePayment(
  repository: DataRepository,
  quote: QuoteRecord,
): Promise<boolean> {
  if (isHeldForApproval(quote)) {
    showSnackMessage('Teklif onaylanmadan satış yazılmaz.');
    return false;
  }
  const total = quoteNetTotal(quote);
  // A sale that went back to approval may have been paid in part.
  const open = afterDiscount(total, quote.odenen);
  const most = mostToPay(quote, repository.business);
  const payment = await openDialog(PaymentOutcomeSheet, {
    title: `Satış oldu · ${formatLira(total)}`,
    total: open,
    most,
    isNewSale: true,
    initialChoice: salePaymentPreset(quote),
    notice: quote.isyeriDisi ? withdrawalRightNotice(quote) : undefined,
  });
  if (!payment) return false;
  const latest = await asItStands(
    quoteAsOfNow(repository, quote.id),
    (one) =>
      !(isQuoteDraftOrSent(one) || one.durum === 'kabul') ||
      isHeldForApproval(one) ||
      quoteNetTotal(one) !== total ||
      one.odenen !== quote.odenen,
    'Teklif bu arada değişti; satış yazılmadı. Son hâline bakıp yeniden dene.',
  );
  if (!latest) return false;
  // A colleague may have made the sale, but nobody has taken this money yet.
  if (latest.durum === 'kabul') recordQuotePayment(repository, latest, payment);
  else recordSale(repository, latest, payment);
  showSnackMessage(saleMessage(payment.amount, open, most));
  return true;
}

function saleMessage(amount: number, open: number, most: number): string {
  if (amount === 0 && open > 0) return 'Satış kaydedildi; ödeme sonra alınacak.';
  if (amount < open)
    return `Satış kaydedildi; ${formatLira(amount)} alındı, ${formatLira(open - amount)} kaldı.`;
  // Between the price and the price with VAT: the rest of the VAT is asked for with the invoice.
  if (amount > open && amount < most) return `Satış kaydedildi; ${formatLira(amount)} alındı.`;
  return 'Satış kaydedildi; ödemenin tamamı alındı.';
}
