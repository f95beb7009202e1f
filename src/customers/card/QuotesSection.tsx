import { FirstThree } from '#/customers/card/FirstThree';
import { LoadErrorRow } from '#/customers/card/LoadErrorRow';
import type { Watched } from '#/data/useWatch';
import { SectionHeading } from '#/kit/frames/SectionHeading';
import type { QuoteRecord } from '#/model/quote';
import { QuoteListTile } from '#/quotes/list/QuoteListTile';

/** Stays away until there is a quote, or the reason why they can't be read. */
export function QuotesSection({ quotes, now }: { quotes: Watched<QuoteRecord[]>; now: Date }) {
  if (quotes.value?.length) {
    return (
      <FirstThree title="Teklifler" items={quotes.value}>
        {(quote) => (
          <li key={quote.id}>
            <QuoteListTile quote={quote} now={now} namesCustomer={false} />
          </li>
        )}
      </FirstThree>
    );
  }
  if (quotes.value || !quotes.error) return null;
  return (
    <section>
      <SectionHeading title="Teklifler" />
      <LoadErrorRow
        message="Teklifler okunamadı. İnterneti kontrol edip yeniden dene."
        onRetry={quotes.retry}
      />
    </section>
  );
}
