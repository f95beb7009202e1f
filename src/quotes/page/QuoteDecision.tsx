import Button from '@mui/material/Button';
import { ActionButton } from '#/kit/controls/ActionButton';
import { sendBackHint } from '#/quotes/approval/approvalRules';
import { approveQuoteWithDiscount, sendQuoteBack } from '#/quotes/approval/decideQuote';
import type { QuoteOnPage } from '#/quotes/page/useQuoteOnPage';
import IconCheck from '~icons/ic/round-check';
import styles from './QuoteStatePanel.module.css';

/** The approver's two answers. */
export function QuoteDecision({ page: { quote, repository } }: { page: QuoteOnPage }) {
  return (
    <div className={styles.panel}>
      <div className={styles.row}>
        <Button variant="outlined" onClick={() => sendQuoteBack(repository, quote)}>
          Geri gönder (düzeltsin)
        </Button>
        <ActionButton
          variant="contained"
          startIcon={<IconCheck />}
          onClick={() => approveQuoteWithDiscount(repository, quote)}
        >
          Onayla
        </ActionButton>
      </div>
      <p className={styles.note}>{sendBackHint(quote)}</p>
    </div>
  );
}
