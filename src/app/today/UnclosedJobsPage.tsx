/*
 * Shows all unclosed jobs on a page of their own, or an empty state when none is left. It works
 * them out from the live appointments itself, so a job that gets closed leaves the list while the
 * page is open.
 */
import { useAppState, useBusiness, useCurrentUser } from '#/account/appState';
import { dayOverview } from '#/app/today/day';
import { UnclosedJobsCard } from '#/app/today/UnclosedJobsCard';
import { useLive } from '#/data/useLive';
import { PageWidthBox } from '#/kit/frames/PageWidthBox';
import { TopBar } from '#/kit/frames/TopBar';
import { useNow } from '#/kit/useNow';
import { EmptyState } from '#/kit/views/EmptyState';
import IconDone from '~icons/ic/outline-check-circle';
import styles from './UnclosedJobsPage.module.css';

export function UnclosedJobsPage() {
  const now = useNow();
  const viewer = { person: useCurrentUser(), business: useBusiness() };
  // Uses the same split as the home page, so both agree on what counts as unclosed. The card below
  // gets no onSeeAll, since this is already the full list.
  const { unclosed } = dayOverview(useLive(useAppState().openAppointments) ?? [], viewer, now);
  return (
    <>
      <TopBar title="Kapatılmamış işler" />
      <PageWidthBox>
        {unclosed.length === 0 ? (
          <EmptyState
            icon={IconDone}
            title="Kapatılmamış iş kalmadı"
            message="Önceki günlerden açık kalan iş olunca burada görünür."
          />
        ) : (
          <div className={styles.body}>
            <UnclosedJobsCard jobs={unclosed} now={now} />
          </div>
        )}
      </PageWidthBox>
    </>
  );
}
