import { useState } from 'react';
import { CardsSection } from '#/app/today/sales/CardsSection';
import { SeeAllButton } from '#/jobs/dispatch/views/SeeAllButton';
import type { QuoteRecord } from '#/model/quote';
import { QuoteOutcomeRow } from '#/quotes/list/QuoteOutcomeRow';

/** Who doesn't write down each "no" has a hundred of them: the day's meetings, below, mustn't get out of sight. */
export function QuotesToAsk({ quotes }: { quotes: readonly QuoteRecord[] }) {
  const [showsAll, setShowsAll] = useState(false);
  if (quotes.length === 0) return null;
  const shown = showsAll ? quotes : quotes.slice(0, 5);
  return (
    <CardsSection title={`Dönüş günü gelenler · ${quotes.length}`}>
      {shown.map((quote) => (
        <QuoteOutcomeRow key={quote.id} quote={quote} />
      ))}
      {shown.length < quotes.length && (
        <SeeAllButton count={quotes.length} onClick={() => setShowsAll(true)} />
      )}
    </CardsSection>
  );
}
