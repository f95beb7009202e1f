import type { ReactNode } from 'react';
import { useBusiness } from '#/account/appState';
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
  /** Says nothing of a profit that is merely small. */
  lossOnly?: boolean;
  /** Stands above the text, and only with it. */
  above?: ReactNode;
  className?: string;
}

/** Warns of a price below cost, for people who may not see the cost itself. The server compares. */
export function QuoteMarginNotice(notice: QuoteMarginNoticeProps) {
  const { quoteId = '', lines = [], amount, lossText, lossOnly, above, className = styles.loss } = notice;
  const { marjUyari } = useBusiness();
  const margin = useSettledAnswer(
    quoteMarginKey(quoteId, lines, amount),
    () => checkQuoteMarginRemote(amount, quoteId ? { quoteId } : { lines }),
    'yok',
  );
  const text =
    margin === 'zarar'
      ? lossText
      : margin === 'marj' && !lossOnly && `Kâr marjı %${marjUyari} sınırının altında.`;
  if (!text) return null;
  return (
    <>
      {above}
      <span className={className} role="status">
        {text}
      </span>
    </>
  );
}
