/*
 * Watches one count and picks the view for it by its state and by who is looking. The counter gets
 * the counting view or, in state 'sebep', the view for reasons; every other case gets the summary.
 * Since the count is watched, a change of its state swaps the view without any navigation.
 */
import { useCurrentUser } from '#/account/appState';
import { useQuery } from '#/account/useQuery';
import { watchStockCount } from '#/data/stockQueries';
import { TopBar } from '#/kit/frames/TopBar';
import { LoadingView } from '#/kit/views/LoadingView';
import { NotOpenedView } from '#/kit/views/NotOpenedView';
import { canApproveCount, countLocationLabel, isCountingState } from '#/model/stockCount';
import { CountingView } from '#/stock/count/CountingView';
import { CountReasonsView } from '#/stock/count/CountReasonsView';
import { CountSummaryView } from '#/stock/count/CountSummaryView';

/** One count: its counter counts and gives reasons, everybody else follows it, and somebody approves. */
export function StockCountScreen({ countId }: { countId: string }) {
  const person = useCurrentUser();
  const { value: count, error, retry } = useQuery(watchStockCount, countId);
  // Checked before the error, so a count that is already there stays on screen even if the watch
  // reports an error.
  if (!count) {
    return (
      <>
        <TopBar title="Sayım" />
        {error ? <NotOpenedView message="Sayım açılamadı." onRetry={retry} /> : <LoadingView />}
      </>
    );
  }

  const isCounter = person.id === count.sayanUid;
  // Returned on its own because the counting view brings its own top bar with the scan button;
  // below the shared bar there would be two.
  if (isCounter && isCountingState(count)) return <CountingView count={count} />;
  return (
    <>
      <TopBar title={`Sayım · ${countLocationLabel(count)}`} />
      {isCounter && count.durum === 'sebep' ? (
        <CountReasonsView count={count} />
      ) : (
        <CountSummaryView
          count={count}
          mayApprove={count.durum === 'onayda' && canApproveCount(person, count)}
        />
      )}
    </>
  );
}
