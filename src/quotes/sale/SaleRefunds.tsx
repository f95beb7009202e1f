/*
 * Shows what a cancelled quote still holds of the customer's money, lists the refunds recorded so
 * far and, for users whose rights include the cash desk, offers the button that opens the refund
 * dialog. Nothing is kept in state: amounts and wording are derived from the quote on each render.
 */
import Button from '@mui/material/Button';
import { useRights } from '#/account/appState';
import { openRefundDialog } from '#/cash/refund/RefundDialog';
import { RefundEntries } from '#/cash/refund/RefundEntries';
import { formatLira } from '#/kit/text/money';
import { isRetailSale, type QuoteRecord, quoteNumberLabel } from '#/model/quote';
import { refundedTotal } from '#/model/refund';
import IconUndo from '~icons/ic/round-undo';
import styles from './SaleRefunds.module.css';

/** Money of a cancelled sale stays with the business, in the desk or in its seller's hands, until somebody gives it back. */
export function SaleRefunds({ quote }: { quote: QuoteRecord }) {
  const { usesCashDesk } = useRights();
  // What was taken before it was cancelled.
  const refundable = quote.durum === 'iptal' ? Math.max(quote.odenen, 0) : 0;
  // Changes the wording only: after a first refund the text speaks of what is left instead of the
  // whole sum.
  const wasRefunded = refundedTotal(quote) >= 1;
  // Less than 1 counts as nothing to give back. With 0.4 left and no entries nothing is rendered;
  // with entries the list still appears, without amount or button.
  if (refundable < 1 && quote.iadeler.length === 0) return null;
  const amount = formatLira(refundable);
  const refund = () =>
    openRefundDialog({
      record: { teklifId: quote.id },
      name: `${isRetailSale(quote) ? 'Satış' : 'Teklif'} ${quoteNumberLabel(quote)}`,
      refundable,
    });
  return (
    <div className={styles.refunds}>
      {refundable >= 1 && (
        <p>{wasRefunded ? `İşletmede kalan ${amount}.` : `Satışa alınan ${amount} işletmede.`}</p>
      )}
      <RefundEntries entries={quote.iadeler} />
      {refundable >= 1 &&
        (usesCashDesk ? (
          <Button variant="outlined" startIcon={<IconUndo />} onClick={refund}>
            {wasRefunded ? 'Kalanı' : 'Parayı'} iade et ({amount})
          </Button>
        ) : (
          <p>İade edilmedi: {amount} · iadeyi kasayı tutan yazar.</p>
        ))}
    </div>
  );
}
