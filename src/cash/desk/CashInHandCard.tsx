import { useEffect, useRef } from 'react';
import { EMPTY } from 'rxjs';
import { useAppState } from '#/account/appState';
import { useQuery } from '#/account/useQuery';
import { reckonDesk } from '#/cash/desk/cashCount';
import { countCashDesk, openCashDesk } from '#/cash/desk/editCashDeskOpening';
import {
  type CashBook,
  showCashSinceCount,
  watchCashDeskOpening,
  watchCashSinceCount,
} from '#/data/cashQueries';
import { useWatch } from '#/data/useWatch';
import { ActionButton } from '#/kit/controls/ActionButton';
import { daysBetween } from '#/kit/text/calendar';
import { formatDateLong } from '#/kit/text/dates';
import { formatLira } from '#/kit/text/money';
import { NavigationCard } from '#/kit/views/NavigationCard';
import { startOfDeskBook } from '#/model/cashMovement';
import IconSavings from '~icons/ic/outline-savings';
import styles from './CashInHandCard.module.css';

/** What should lie in the desk: the last count, and everything since. */
export function CashInHandCard({ now }: { now: Date }) {
  const { repository } = useAppState();
  const { value: opening } = useQuery(watchCashDeskOpening);
  const since = opening && startOfDeskBook(opening).getTime();
  const { value: shown } = useWatch(
    () => (since ? showCashSinceCount(repository, new Date(since)) : EMPTY),
    [repository, since],
  );
  // What is counted is held against what this phone has itself.
  const { value: book, error } = useWatch(
    () => (since ? watchCashSinceCount(repository, new Date(since)) : EMPTY),
    [repository, since],
  );
  // Not the page's `now`, which is up to a minute old: what was entered a moment ago belongs to it.
  const deskNow = (known: CashBook | undefined) =>
    opening && known?.isComplete ? reckonDesk(opening, known, new Date()) : undefined;
  // The count asks again when it is done; this page has been drawn anew by then.
  const countedDesk = () => deskNow(book);
  const latest = useRef(countedDesk);
  useEffect(() => {
    latest.current = countedDesk;
  });

  if (opening === undefined) return null;
  if (opening === null)
    return (
      <NavigationCard
        icon={IconSavings}
        title="Kasada ne kadar para var?"
        subtitle="Bugünkü paranı bir kez yaz; sonra tahsilat ve giderlerle hep güncel görünür."
        onTap={() => openCashDesk(repository)}
      />
    );
  const expected = deskNow(shown)?.expected;
  return (
    <section className={styles.card}>
      <div className={styles.texts}>
        <h2 className={styles.title}>
          Kasada şu an{expected === undefined ? '' : `: ${formatLira(expected)} `}
          {expected !== undefined && <span className={styles.what}>(banka dahil)</span>}
        </h2>
        <p>
          {formatDateLong(opening.tarih)} sayımı {formatLira(opening.tutar)}, sonrası tahsilat ve gelirler
          eklenip giderler düşüldü.
        </p>
        {daysBetween(now, opening.tarih) >= 91 && (
          <p>Son sayım 3 aydan eski; "Say" ile kasayı yeniden saymanı öneririz.</p>
        )}
      </div>
      <ActionButton
        loading={!book && !error}
        onClick={() => countCashDesk(repository, () => latest.current())}
      >
        Say
      </ActionButton>
    </section>
  );
}
