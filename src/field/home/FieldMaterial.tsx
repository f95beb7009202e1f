/*
 * Shows the material side of a job: deliveries the technician has yet to confirm, the state of the
 * list request, who took the goods, the list itself and any extra requests. The requests are first
 * split in two: those awaiting his confirmation get a card with which to confirm, and the others
 * are only reported on.
 */
import { listRequestStatus } from '#/field/home/fieldJobTexts';
import { formatQuantityWithUnit } from '#/kit/text/numbers';
import { FoldOut } from '#/kit/views/FoldOut';
import { Note } from '#/kit/views/Note';
import { StatusNote } from '#/kit/views/StatusNote';
import { MaterialDeliveryConfirmCard } from '#/materials/technician/MaterialDeliveryConfirmCard';
import { type AppointmentRecord, whoTookGoods } from '#/model/appointment';
import {
  type MaterialRequestRecord,
  materialRequestStates,
  materialRequestSummary,
} from '#/model/materialRequest';
import {
  awaitsTechnicianConfirmation,
  isLeftByFinishedJob,
  isListRequest,
} from '#/model/materialRequestState';
import IconBox from '~icons/ic/outline-inventory-2';
import IconCheck from '~icons/ic/round-check';
import styles from './FieldMaterial.module.css';

interface FieldMaterialProps {
  job: AppointmentRecord;
  requests: readonly MaterialRequestRecord[];
}

/** What the job needs, and how far the depot is with it. */
export function FieldMaterial({ job, requests }: FieldMaterialProps) {
  const { malzemeListesi } = job;
  // What awaits confirmation already has its own card and would otherwise appear twice. Requests
  // left by a finished job are dropped from these lines as well.
  const settled = requests.filter(
    (request) => !awaitsTechnicianConfirmation(request) && !isLeftByFinishedJob(request),
  );
  // Takes the first match, so with the newest first, as the job card expects them, an older list
  // request is passed over.
  const list = settled.find(isListRequest);
  const status = list && listRequestStatus(list);
  const extras = settled.filter(({ tur }) => tur === 'ek');
  // The folded list comes from the job, not from a request, so it shows even when nothing has been
  // asked of the depot. Its keys include the index because the same material may stand on two
  // lines.
  return (
    <>
      {requests.filter(awaitsTechnicianConfirmation).map((request) => (
        <MaterialDeliveryConfirmCard key={request.id} request={request} />
      ))}
      {status && (
        <div>
          <StatusNote tone={status.tone}>
            <span className={styles.status}>
              {list.durum === 'teslim' ? <IconCheck aria-hidden /> : <IconBox aria-hidden />}
              {status.text}
            </span>
          </StatusNote>
        </div>
      )}
      {job.malzemeAlan && (
        <div>
          <StatusNote tone="uyari">{whoTookGoods(job)}</StatusNote>
        </div>
      )}
      {malzemeListesi.length > 0 && (
        <FoldOut className={styles.list} title={`Malzeme (${malzemeListesi.length} kalem)`}>
          <ul>
            {malzemeListesi.map((line, index) => (
              <li key={`${line.stokId ?? line.ad} ${index}`}>
                <span>{line.ad}</span>
                <b>{formatQuantityWithUnit(line.birim, line.miktar)}</b>
              </li>
            ))}
          </ul>
        </FoldOut>
      )}
      {extras.map((request) => (
        <Note key={request.id}>
          Ek malzeme: {materialRequestSummary(request)} · {stateLabel(request)}
        </Note>
      ))}
    </>
  );
}

/**
 * A cancelled request is worded for the technician; other states take their label from the shared
 * table, and one not found there leaves the label blank.
 */
const stateLabel = ({ durum }: MaterialRequestRecord) =>
  durum === 'iptal' ? 'Depoda yok' : materialRequestStates.find(({ key }) => key === durum)?.label;
