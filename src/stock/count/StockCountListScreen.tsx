/*
 * Lists the recent stock counts in three groups: waiting for approval, running and finished. The
 * screen watches the counts and shows an error with a retry, a loading view or the list. Whoever
 * manages the stock also gets the button that starts a new count. The grouping is done anew from
 * the watched counts on each render, so a count moves to another group when its state changes.
 */
import { useAppState, useBusiness, useRights } from '#/account/appState';
import { useQuery } from '#/account/useQuery';
import { watchRecentStockCounts } from '#/data/stockQueries';
import { FloatingAction } from '#/kit/frames/FloatingAction';
import { PageColumn } from '#/kit/frames/PageColumn';
import { PageWidthBox } from '#/kit/frames/PageWidthBox';
import { SectionHeading } from '#/kit/frames/SectionHeading';
import { TopBar } from '#/kit/frames/TopBar';
import { usePage } from '#/kit/pages/usePage';
import { EmptyState } from '#/kit/views/EmptyState';
import { LoadingView } from '#/kit/views/LoadingView';
import { Note } from '#/kit/views/Note';
import { NotOpenedView } from '#/kit/views/NotOpenedView';
import { StatusNote } from '#/kit/views/StatusNote';
import type { StockCount } from '#/model/stockCount';
import { CountListRow } from '#/stock/count/CountListRow';
import { chooseAndStartCount } from '#/stock/count/chooseAndStartCount';
import IconChecklist from '~icons/ic/round-checklist';

/**
 * Applies to finished counts alone; those waiting or running are not cut off.
 */
const shownFinished = 30;

/** What was counted, what is being counted, and what waits for approval. */
export function StockCountListScreen() {
  const session = useAppState();
  const { managesStock } = useRights();
  // Handed on as a function and not as a value, because the start of a count waits for a dialog
  // and for data and must ask again after each wait.
  const { isOpen } = usePage();
  // An error is shown even if there is a value. An empty list is still a value, so it leads to the
  // list with its "Henüz sayım yok" and not to the loading view.
  const counts = useQuery(watchRecentStockCounts);

  return (
    <>
      <TopBar title="Sayım" />
      <PageWidthBox>
        {counts.error ? (
          <NotOpenedView message="Sayımlar açılamadı." onRetry={counts.retry} />
        ) : counts.value ? (
          <CountList counts={counts.value} />
        ) : (
          <LoadingView />
        )}
      </PageWidthBox>
      {managesStock && (
        <FloatingAction
          icon={IconChecklist}
          label="Sayım başlat"
          onPressed={() => chooseAndStartCount(session, isOpen)}
        />
      )}
    </>
  );
}

/**
 * Headings appear only for groups that have counts. The empty state depends on all counts
 * together, so it isn't shown when just one group is empty.
 */
function CountList({ counts }: { counts: readonly StockCount[] }) {
  const { isletme } = useBusiness();
  // Keeps the order in which the counts came in. A state named in none of the three calls below
  // would not be listed at all, so a new state needs a place in one of them.
  const inState = (...states: StockCount['durum'][]) => counts.filter((one) => states.includes(one.durum));
  const waiting = inState('onayda');
  // Counts that still wait for their counter, be it for numbers, for a second count or for
  // reasons.
  const running = inState('sayiliyor', 'yeniden', 'sebep');
  // Cancelled counts share the limit with completed ones. Of 45 finished counts the first 30 in
  // the given order are shown, so that order decides which ones drop out.
  const finished = inState('tamam', 'iptal').slice(0, shownFinished);
  return (
    <PageColumn gap={10}>
      <Note>
        Sayım sırasında sistemdeki miktar görünmez (kör sayım). Bitirince farkları sistem bulur; fark kalan
        kalemde sebep yazılır, onaylanınca stok düzelir.
      </Note>
      {counts.length === 0 && (
        <EmptyState
          icon={IconChecklist}
          title="Henüz sayım yok"
          message={
            isletme
              ? 'Ana depoyu ya da bir ustanın aracını sayarak başla; fark çıkarsa sebebiyle onaya gider.'
              : 'Stoğu sayarak başla; fark çıkarsa sebebi yazılır.'
          }
        />
      )}
      {waiting.length > 0 && (
        <SectionHeading
          title="Onay bekleyen"
          trailing={<StatusNote tone="uyari">{waiting.length}</StatusNote>}
        />
      )}
      <Rows counts={waiting} />
      {running.length > 0 && <SectionHeading title="Süren" />}
      <Rows counts={running} />
      {finished.length > 0 && <SectionHeading title="Biten" />}
      <Rows counts={finished} />
    </PageColumn>
  );
}

/**
 * Gives the rows without an element around them, so they lie directly in the column, and an empty
 * group draws nothing.
 */
const Rows = ({ counts }: { counts: readonly StockCount[] }) =>
  counts.map((count) => <CountListRow key={count.id} count={count} />);
