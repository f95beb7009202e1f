import { useAppState } from '#/account/appState';
import { watchQuote } from '#/data/quoteQueries';
import { useWatch } from '#/data/useWatch';
import { PageScaffold } from '#/kit/frames/PageScaffold';
import { formatLira } from '#/kit/text/money';
import { quoteNetTotal, quoteNumberLabel } from '#/model/quote';

export function QuotePage({ quoteId }: { quoteId: string }) {
  const { repository } = useAppState();
  const { value: quote } = useWatch(() => watchQuote(repository, quoteId), [repository, quoteId]);
  if (!quote) return null;
  return (
    <PageScaffold showBack eyebrow="Teklif" title={quoteNumberLabel(quote)} subtitle={quote.musteriAd}>
      {formatLira(quoteNetTotal(quote))}
    </PageScaffold>
  );
}
