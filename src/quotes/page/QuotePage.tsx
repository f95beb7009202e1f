import { useQuery } from '#/account/useQuery';
import { watchQuote } from '#/data/quoteQueries';
import { TopBar } from '#/kit/frames/TopBar';
import { EmptyState } from '#/kit/views/EmptyState';
import { LoadingView } from '#/kit/views/LoadingView';
import { ReadErrorView } from '#/kit/views/ReadErrorView';
import { OpenQuote } from '#/quotes/page/OpenQuote';
import IconQuote from '~icons/ic/outline-request-quote';

/** One quote or sale: its document, where it stands, and what comes next. */
export function QuotePage({ quoteId }: { quoteId: string }) {
  const { value: quote, error, retry } = useQuery(watchQuote, quoteId);
  if (quote) return <OpenQuote key={quote.id} quote={quote} />;
  return (
    <>
      <TopBar title="Teklif" pageWidth="1152px" />
      {quote === null && <EmptyState icon={IconQuote} message="Teklif bulunamadı; silinmiş olabilir." />}
      {quote === undefined &&
        (error ? <ReadErrorView title="Teklif açılamadı" onRetry={retry} /> : <LoadingView />)}
    </>
  );
}
