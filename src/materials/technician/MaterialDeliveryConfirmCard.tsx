/*
 * Shows one handed-over request and lets the technician confirm it or ask for a correction.
 * Confirming goes straight to answerDelivery; a correction first collects what was typed, turns it
 * into lines with deliveryCorrectionOf, and then takes the same way. Whether the request is his
 * own decides the wording and whether the parent is told afterwards.
 */
import Button from '@mui/material/Button';
import { useAppState } from '#/account/appState';
import { useBusy } from '#/kit/controls/useBusy';
import { showSnackMessage } from '#/kit/dialogs/showSnackMessage';
import { toneColors } from '#/kit/statusTone';
import { formatDayMonthTime } from '#/kit/text/dates';
import { joinNonBlankWithDot } from '#/kit/text/phrases';
import { MaterialLineRows } from '#/materials/MaterialLineRow';
import { askDeliveryCorrection } from '#/materials/technician/askDeliveryCorrection';
import { answerDelivery, deliveryCorrectionOf } from '#/materials/technician/deliveryAnswer';
import { type MaterialRequestRecord, materialRequestLines } from '#/model/materialRequest';
import IconBox from '~icons/ic/outline-inventory-2';
import IconCheck from '~icons/ic/round-check';
import styles from './MaterialDeliveryConfirmCard.module.css';

interface MaterialDeliveryConfirmCardProps {
  request: MaterialRequestRecord;
  /** After an answer for a colleague, which no live list shows by itself. */
  onAnswered?: () => void;
}

/** The depot has handed something over: it is in the vehicle once the technician has counted it. */
export function MaterialDeliveryConfirmCard({ request, onAnswered }: MaterialDeliveryConfirmCardProps) {
  const { repository } = useAppState();
  // One flag serves both buttons, so while one answer is running the other can't be started for
  // the same delivery.
  const [isAnswering, runOnce] = useBusy();
  // The same comparison as in answerDelivery, where it decides between a direct write and a server
  // call.
  const isOwn = request.ustaUid === repository.person.id;
  const lines = materialRequestLines(request);
  const { teslimTarih, depoNotu, randevuBitti } = request;
  // Used in the message after confirming, and only if randevuBitti is not set; for a finished job
  // the material is reported as used there instead.
  const vehicle = isOwn ? 'aracına' : 'ekip aracına';

  async function confirmDelivery() {
    // False comes only from a failed server call, which has already shown its error, so nothing is
    // added here and the parent isn't told.
    if (!(await answerDelivery(repository, request))) return;
    showSnackMessage(`Teslim onaylandı; ${randevuBitti ? 'işte kullanıldı' : `${vehicle} girdi`}.`);
    if (!isOwn) onAnswered?.();
  }

  async function requestDeliveryCorrection() {
    const typed = await askDeliveryCorrection(lines);
    // The sheet was left without submitting, so the delivery stays unanswered.
    if (!typed) return;
    // Typed texts belong to lines by position, so this must get the same `lines` that the sheet
    // was opened with.
    const correction = deliveryCorrectionOf(lines, typed.quantities, typed.note);
    // Null means that no quantity differs noticeably and the note is blank, for example 10 typed
    // for 10 with only spaces as the note. Nothing is sent then, and the delivery still waits for
    // an answer.
    if (!correction) return showSnackMessage('Miktar aynı. Neyin yanlış olduğunu yaz ya da onayla.');
    if (!(await answerDelivery(repository, request, correction))) return;
    showSnackMessage('Düzeltme depoya gitti.');
    if (!isOwn) onAnswered?.();
  }

  return (
    <section className={styles.card} style={toneColors('uyari')} aria-label="Onay bekleyen teslim">
      <div className={styles.title}>
        <IconBox aria-hidden />
        {request.tur === 'liste' ? 'Depo malzemeni teslim etti' : 'Ek malzeme teslim edildi'}
      </div>
      <small>
        {joinNonBlankWithDot([
          request.teslimEdenAd,
          request.musteriAd,
          isOwn ? '' : `teslim alan ${request.ustaAd}`,
          teslimTarih ? formatDayMonthTime(teslimTarih) : '',
        ])}
      </small>
      <MaterialLineRows lines={lines} />
      {depoNotu && <b>Depo düzeltmeni kabul etmedi: {depoNotu}</b>}
      <small className={styles.hint}>
        {randevuBitti
          ? 'Biten işin malzemesi: onaylayınca o işte kullanılmış sayılır. Artanı depoya döndüyse düzeltme iste.'
          : 'Saydın mı? Doğruysa onayla; eksik ya da fazlaysa düzeltme iste. Onaylayınca aracına girer.'}
      </small>
      <div className={styles.actions}>
        <Button variant="outlined" disabled={isAnswering} onClick={() => runOnce(requestDeliveryCorrection)}>
          Düzeltme iste
        </Button>
        <Button
          variant="contained"
          startIcon={<IconCheck />}
          disabled={isAnswering}
          onClick={() => runOnce(confirmDelivery)}
        >
          Doğru, onayla
        </Button>
      </div>
    </section>
  );
}
