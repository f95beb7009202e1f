/*
 * Renders one material request as a card: heading and status on top, its material lines below,
 * then whatever remarks apply. The texts and the choice of tone come from helpers that judge the
 * request, so the card keeps no state and decides little itself.
 */
import { StatusNote } from '#/kit/views/StatusNote';
import { MaterialLineRow } from '#/materials/MaterialLineRow';
import { requestMovementLabel } from '#/materials/movementTexts';
import {
  handedOverBy,
  isUnsettledDelivery,
  movementHeading,
  usageNoteForLine,
} from '#/materials/vehicles/movementCard';
import { type MaterialRequestRecord, materialRequestLines } from '#/model/materialRequest';
import { isCorrectionRequested } from '#/model/materialRequestState';
import styles from './MovementCard.module.css';

/** What went into a vehicle or out of it. */
export function MovementCard({ request, isShared }: { request: MaterialRequestRecord; isShared: boolean }) {
  const { duzeltmeNotu, stokUyari } = request;
  const handedOver = handedOverBy(request);
  // The index in the row key keeps two lines of the same material apart. The technician's
  // correction note appears while a correction is requested, and disappears once the request
  // leaves that state, even if duzeltmeNotu is still filled.
  return (
    <article className={styles.card}>
      <div className={styles.head}>
        <h3>{movementHeading(request, isShared)}</h3>
        <StatusNote tone={isUnsettledDelivery(request) ? 'uyari' : 'sonuk'}>
          {requestMovementLabel(request)}
        </StatusNote>
      </div>
      {materialRequestLines(request).map((line, index) => (
        <MaterialLineRow
          key={`${line.stokId ?? line.ad} ${index}`}
          line={line}
          note={usageNoteForLine(request, line)}
        />
      ))}
      {isCorrectionRequested(request) && duzeltmeNotu && <p>Usta: {duzeltmeNotu}</p>}
      {handedOver && <small>{handedOver}</small>}
      {stokUyari && <small className={styles.warning}>{stokUyari}</small>}
    </article>
  );
}
