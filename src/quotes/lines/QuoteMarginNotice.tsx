import { checkQuoteMarginRemote } from '#/data/dataFunctions';
import type { LineItem } from '#/model/lineItem';
import { quoteMarginKey } from '#/quotes/lines/marginQuestions';
import { useSettledAnswer } from '#/quotes/lines/useSettledAnswer';
import styles from './notices.module.css';

interface QuoteMarginNoticeProps {
  /** A stored quote; without one the lines are asked about. */
  quoteId?: string;
  lines?: readonly LineItem[];
  /** What is asked for them. */
  amount: number;
  lossText: string;
}

/** Warns of a price below cost, for people who may not see the cost itself. The server compares. */
export function QuoteMarginNotice({ quoteId = '', lines = [], amount, lossText }: QuoteMarginNoticeProps) {
  const margin = useSettledAnswer(
    quoteMarginKey(quoteId, lines, amount),
    () => checkQuoteMarginRemote(amount, quoteId ? { quoteId } : { lines }),
    'yok',
  );
  return (
    margin === 'zarar' && (
      <span className={styles.loss} role="status">
        {lossText}
      </span>
    )
  );
}
