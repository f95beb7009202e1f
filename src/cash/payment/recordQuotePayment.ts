import { changedSale } from '#/cash/payment/changedSale';
import { confirmOverpayment } from '#/cash/payment/confirmOverpayment';
import { PaymentOutcomeSheet } from '#/cash/payment/PaymentOutcomeSheet';
import { quotePaymentWrites } from '#/cash/payment/quotePaymentWrites';
import { asItStands } from '#/data/asItStands';
import { trackPendingWrite } from '#/data/pendingWrites';
import { newId } from '#/data/query';
import { quoteAsOfNow } from '#/data/quoteQueries';
import type { DataRepository } from '#/data/repository';
import { showSnackMessage } from '#/kit/dialogs/showSnackMessage';
import { openDialog } from '#/kit/pages/pageStack';
import { formatLira } from '#/kit/text/money';
import type { CustomerPayment } from '#/model/customerPayment';
import type { QuoteRecord } from '#/model/quote';
import { mostToPay, quoteOpenBalance, quoteRestText } from '#/model/quoteBalance';
import { noticeWhileReturnable } from '#/model/withdrawalRight';

export function recordQuotePayment(
  repository: DataRepository,
  quote: QuoteRecord,
  payment: CustomerPayment,
): void {
  const writes = quotePaymentWrites(quote, payment, { repository, newId, now: new Date() });
  if (writes.length > 0) trackPendingWrite(writes, 'Ödeme', 'satış bu arada iptal edilmiş ya da yenilenmiş');
}

/** Takes money for a sale that isn't paid in full. */
export async function recordPaymentDialog(repository: DataRepository, quote: QuoteRecord): Promise<void> {
  const open = quoteOpenBalance(quote);
  const payment = await openDialog(PaymentOutcomeSheet, {
    title: `Ödeme al · ${quoteRestText(quote)}`,
    total: open,
    most: mostToPay(quote, repository.business),
    isNewSale: false,
    initialChoice: 'Tamamı alındı',
    notice: noticeWhileReturnable(quote, new Date()),
    confirmMore: (amount) => confirmOverpayment(repository, { amount, due: open }),
  });
  if (!payment || payment.amount <= 0) return;
  const latest = await asItStands(quoteAsOfNow(repository, quote.id), (sale) =>
    changedSale(quote, sale, payment.amount),
  );
  if (!latest) return;
  recordQuotePayment(repository, quote, payment);
  showSnackMessage(`${formatLira(payment.amount)} ödeme kaydedildi.`);
}
