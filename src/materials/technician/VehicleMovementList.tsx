/*
 * Lists recent movements, and below them the count corrections if there are any. Requests that are
 * present are shown even when a list has failed; the failure, loading and empty texts are
 * alternatives for an empty list, tried in that order. The note about outdated colleague data is
 * independent of this and can stand above rows that were read before.
 */
import Button from '@mui/material/Button';
import { useCurrentUser } from '#/account/appState';
import { SectionHeading } from '#/kit/frames/SectionHeading';
import { formatDayMonth } from '#/kit/text/dates';
import { formatQuantityWithUnit } from '#/kit/text/numbers';
import { joinNonBlankWithDot } from '#/kit/text/phrases';
import { Note } from '#/kit/views/Note';
import { movementDetail, movementTitle } from '#/materials/movementTexts';
import type { VehicleCountEntry } from '#/materials/technician/vehicleMovements';
import type { MaterialRequestRecord } from '#/model/materialRequest';
import styles from './sections.module.css';

interface VehicleMovementListProps {
  requests: readonly MaterialRequestRecord[];
  /**
   * The sign of `miktar` picks the plus or minus and the amount is printed without it, so -1 reads
   * as a minus followed by 1 and the unit. A null date is left out of the small print.
   */
  counts: readonly VehicleCountEntry[];
  /**
   * Matters only if there are no requests and nothing failed: it keeps the list from claiming that
   * there were no deliveries before they have been read.
   */
  isLoading: boolean;
  /**
   * Takes precedence over isLoading, so a failed list offers a retry instead of a loading text.
   */
  hasFailed: boolean;
  /** What colleagues did since couldn't be read. */
  isOutdated: boolean;
  /**
   * Offered only for a failed, empty list. It differs from onReload, which asks for a shared
   * vehicle's movements again.
   */
  onRetry: () => void;
  /** For a shared vehicle, whose movements aren't watched. */
  onReload: (() => void) | undefined;
}

/** What was delivered, used and returned lately. */
export function VehicleMovementList(list: VehicleMovementListProps) {
  // onReload does double duty: its presence also selects the heading for a shared vehicle, so
  // passing it for a technician's own vehicle would change the title as well.
  const { requests, counts, isLoading, hasFailed, isOutdated, onRetry, onReload } = list;
  // Lets movementDetail word a request from the viewer's side.
  const { id: uid } = useCurrentUser();
  return (
    <>
      <section className={styles.section}>
        <SectionHeading
          title={onReload ? 'Aracın hareketleri' : 'Son hareketler'}
          trailing={onReload && <Button onClick={onReload}>Yenile</Button>}
        />
        {isOutdated && (
          <Note>Arkadaşlarının son hareketleri okunamadı. İnternet bağlantını kontrol edip yenile.</Note>
        )}
        {requests.length > 0 ? (
          <div className={styles.rows}>
            {requests.map((request) => (
              <div key={request.id} className={styles.entry}>
                <span>
                  {movementTitle(request)}
                  <small>{movementDetail(request, uid)}</small>
                </span>
              </div>
            ))}
          </div>
        ) : hasFailed ? (
          <>
            <Note>Hareketler okunamadı. İnternet bağlantını kontrol et.</Note>
            <Button onClick={onRetry}>Yeniden dene</Button>
          </>
        ) : (
          <Note>{isLoading ? 'Hareketler yükleniyor…' : 'Henüz teslim ya da iade yok.'}</Note>
        )}
      </section>
      {counts.length > 0 && (
        <section className={styles.section}>
          <SectionHeading title="Sayım düzeltmeleri" />
          <div className={styles.rows}>
            {counts.map(({ ad, birim, miktar, tarih, aciklama }, index) => (
              <div key={`${ad} ${index}`} className={styles.entry}>
                <span>
                  {ad} {miktar > 0 ? '+' : '−'}
                  {formatQuantityWithUnit(birim, Math.abs(miktar))}
                  <small>{joinNonBlankWithDot([tarih ? formatDayMonth(tarih) : '', aciklama])}</small>
                </span>
              </div>
            ))}
          </div>
        </section>
      )}
    </>
  );
}
