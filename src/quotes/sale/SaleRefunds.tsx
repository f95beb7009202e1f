import Button from '@mui/material/Button';
import { useRights } from '#/account/appState';
import { RefundEntries } from '#/cash/refund/RefundEntries';
import { formatLira } from '#/kit/text/money';
import type { QuoteRecord } from '#/model/quote';
import { refundedTotal } from '#/model/refund';
import { refundableAmount, refundSale } from '#/quotes/sale/refundSale';
import IconUndo from '~icons/ic/round-undo';
import styles from './SaleRefunds.module.css';

/** Money of a cancelled sale stays with the business, in the desk or in its seller's hands, until somebody gives it back. */
export function SaleRefunds({ quote }: { quote: QuoteRecord }) {
  const { usesCashDesk } = useRights();
  const refundable = refundableAmount(quote);
  const wasRefunded = refundedTotal(quote) >= 1;
  if (refundable < 1 && quote.iadeler.length === 0) return null;
  const amount = formatLira(refundable);
  return (
    <div className={styles.refunds}>
      {refundable >= 1 && (
        <p>{wasRefunded ? `İşletmede kalan ${amount}.` : `Satışa alınan ${amount} işletmede.`}</p>
      )}
      <RefundEntries entries={quote.iadeler} />
      {refundable >= 1 &&
        (usesCashDesk ? (
          <Button variant="outlined" startIcon={<IconUndo />} onClick={() => refundSale(quote)}>
            {wasRefunded ? 'Kalanı' : 'Parayı'} iade et ({amount})
          </Button>
        ) : (
          <p>İade edilmedi: {amount} · iadeyi kasayı tutan yazar.</p>
        ))}
    </div>
  );
}
