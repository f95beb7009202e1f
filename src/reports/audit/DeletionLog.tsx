/*
 * Watches the deletion log of one account and lists its entries, with a line of text in their
 * place when there are none or they can't be read.
 */
import { watchAccountDeletionLog } from '#/data/adminQueries';
import { useWatch } from '#/data/useWatch';
import { SectionHeading } from '#/kit/frames/SectionHeading';
import { ListRow } from '#/kit/views/ListRow';
import { collectionKindLabel, deletionLogDetail } from '#/reports/audit/recordDeletion';
import IconDeleteSweep from '~icons/ic/outline-delete-sweep';
import styles from './DeletionLog.module.css';

/** What administrators have deleted in an account, by whom and why. */
export function DeletionLog({ uid }: { uid: string }) {
  // The `uid` in the dependencies starts a new watch when another account is shown.
  const { value: entries, error } = useWatch(() => watchAccountDeletionLog(uid), [uid]);
  // The error text needs entries to be absent, so those at hand stay visible. Before the first
  // answer only the heading shows.
  return (
    <section className={styles.log}>
      <SectionHeading title="Silme kayıtları" />
      {!entries && !!error && <p className={styles.nothing}>Okunamadı.</p>}
      {entries?.length === 0 && <p className={styles.nothing}>Bu hesapta yönetici silmesi yok.</p>}
      {entries?.map((entry) => (
        <ListRow
          key={entry.id}
          leading={<IconDeleteSweep aria-hidden />}
          title={`${collectionKindLabel(entry.kol)} · ${entry.baslik}`}
          detail={deletionLogDetail(entry)}
        />
      ))}
    </section>
  );
}
