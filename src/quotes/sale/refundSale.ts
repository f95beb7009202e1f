import { openRefundDialog } from '#/cash/refund/RefundDialog';
import { isRetailSale, type QuoteRecord, quoteNumberLabel } from '#/model/quote';

/** What was taken for a sale before it was cancelled and is still in the cash desk. */
export const refundableAmount = ({ durum, odenen }: QuoteRecord) =>
  durum === 'iptal' ? Math.max(odenen, 0) : 0;

export const refundSale = (quote: QuoteRecord): Promise<void> =>
  openRefundDialog({
    record: { teklifId: quote.id },
    name: `${isRetailSale(quote) ? 'Satış' : 'Teklif'} ${quoteNumberLabel(quote)}`,
    refundable: refundableAmount(quote),
  });
