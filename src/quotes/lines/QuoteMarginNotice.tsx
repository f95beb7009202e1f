import { checkQuoteMarginRemote, type QuoteMargin } from '#/data/dataFunctions';
import type { LineItem } from '#/model/lineItem';
import { quoteMarginKey } from '#/quotes/lines/marginQuestions';
import { useSettledAnswer } from '#/quotes/lines/useSettledAnswer';
import styles from './notices.module.css';

interface QuoteMarginNoticeProps {
  /** A stored quote, which somebody decides on; without one the lines are asked about while they are written. */
  quoteId?: string;
  lines?: readonly LineItem[];
  /** What is asked for them. */
  amount: number;
  lossText: string;
}

const noAnswer: QuoteMargin = { verdict: 'yok', limit: 0 };

/**
 * Warns of a price below cost, for people who may not see the cost itself, and whoever decides also of a small profit.
 * The server compares.
 */
export function QuoteMarginNotice({ quoteId = '', lines = [], amount, lossText }: QuoteMarginNoticeProps) {
  const { verdict, limit } = useSettledAnswer(
    quoteMarginKey(quoteId, lines, amount),
    () => checkQuoteMarginRemote(amount, quoteId ? { quoteId } : { lines }),
    noAnswer,
  );
  const isLoss = verdict === 'zarar';
  const isSmall = verdict === 'marj' && quoteId !== '';
  return (
    (isLoss || isSmall) && (
      <span className={styles.loss} role="status">
        {isLoss ? lossText : `Kâr marjı %${limit} sınırının altında.`}
      </span>
    )
  );
}
