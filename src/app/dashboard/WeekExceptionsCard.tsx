import { useWeekExceptions } from '#/app/dashboard/useWeekExceptions';
import { weekExceptionsText } from '#/app/dashboard/weekExceptionsText';
import { pushScreen } from '#/kit/pages/pageStack';
import { exceptionsPage } from '#/reports/pages';
import styles from './WeekExceptionsCard.module.css';

/** What the owner may want to look at of the last week, in a line; one tap leads to all of it. */
export function WeekExceptionsCard({ mayStart }: { mayStart: boolean }) {
  const { state, reload } = useWeekExceptions(mayStart);
  const hasFailed = state.phase === 'hata';
  return (
    <button
      type="button"
      className={hasFailed ? styles.failed : styles.card}
      onClick={() => (hasFailed ? reload() : pushScreen(exceptionsPage))}
    >
      <b className={styles.title}>Haftanın istisnaları</b>
      <span className={styles.text}>{weekExceptionsText(state)}</span>
      <b className={styles.action}>{hasFailed ? 'Yenile' : 'Haftaya bak'}</b>
    </button>
  );
}
