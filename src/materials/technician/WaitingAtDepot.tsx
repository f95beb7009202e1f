/*
 * Lists requests that wait for the depot, one row each. Returns show their number of lines and
 * their reason; whatever else is passed in is worded as a correction request.
 */
import { useCurrentUser } from '#/account/appState';
import { SectionHeading } from '#/kit/frames/SectionHeading';
import { joinNonBlankWithDot } from '#/kit/text/phrases';
import type { MaterialRequestRecord } from '#/model/materialRequest';
import IconReturn from '~icons/ic/round-assignment-return';
import IconNote from '~icons/ic/round-edit-note';
import styles from './sections.module.css';

/** What the depot still has to count or to answer. */
export function WaitingAtDepot({ requests }: { requests: readonly MaterialRequestRecord[] }) {
  // Called before the early return, because React needs the same hooks in the same order on each
  // render.
  const { id: uid } = useCurrentUser();
  if (requests.length === 0) return null;
  return (
    <section className={styles.section}>
      <SectionHeading title="Depoda bekleyenler" />
      <div className={styles.rows}>
        {requests.map((request) => {
          // The kind isn't checked further, so the caller must pass only returns and corrections.
          const isReturn = request.tur === 'iade';
          const Picture = isReturn ? IconReturn : IconNote;
          // Blank for the viewer's own request, and joinNonBlankWithDot leaves blanks out; his own
          // return of two lines reads "İade" and "2 kalem" without a name.
          const colleague = request.ustaUid === uid ? '' : request.ustaAd;
          return (
            <div key={request.id} className={styles.entry}>
              <Picture aria-hidden />
              <span>
                {isReturn
                  ? joinNonBlankWithDot(['İade', `${request.kalemler.length} kalem`, colleague])
                  : 'Düzeltme isteğin'}
                <small>
                  {joinNonBlankWithDot([
                    request.musteriAd,
                    isReturn ? request.neden : '',
                    request.duzeltmeNotu,
                  ])}
                </small>
              </span>
            </div>
          );
        })}
      </div>
    </section>
  );
}
