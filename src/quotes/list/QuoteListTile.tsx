import { memo } from 'react';
import { useAppState, useBusiness, useCurrentUser } from '#/account/appState';
import { useLive } from '#/data/useLive';
import { pushScreen } from '#/kit/pages/pageStack';
import { StatusNote } from '#/kit/views/StatusNote';
import type { QuoteRecord } from '#/model/quote';
import { quoteStageList } from '#/quotes/jobStages';
import { quoteRowTexts } from '#/quotes/list/quoteRowTexts';
import { quotePage } from '#/quotes/pages';
import styles from './QuoteListTile.module.css';

interface QuoteListTileProps {
  quote: QuoteRecord;
  now: Date;
  /** False on the customer's own page. */
  namesCustomer?: boolean;
}

/** A quote in any list; opens its page. */
export const QuoteListTile = memo(function QuoteListTile(tile: QuoteListTileProps) {
  const { quote, now, namesCustomer = true } = tile;
  const business = useBusiness();
  const professions = useLive(useAppState().professions);
  const { title, detail, amount, status } = quoteRowTexts(quote, {
    business,
    person: useCurrentUser(),
    stages: quoteStageList({ chosen: business.meslekler, professions }),
    namesCustomer,
    now,
  });
  return (
    <button
      type="button"
      className={styles.tile}
      onClick={() => pushScreen(quotePage, { quoteId: quote.id })}
    >
      <span className={styles.title}>{title}</span>
      <b className={status.isRest ? styles.wholeAmount : styles.amount}>{amount}</b>
      <span className={styles.detail}>{detail}</span>
      <span className={styles.status}>
        <StatusNote tone={status.tone}>{status.text}</StatusNote>
      </span>
    </button>
  );
});
