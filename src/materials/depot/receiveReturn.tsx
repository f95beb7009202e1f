/*
 * Takes a technician's return in at the depot, either as received or as refused. A dialog collects
 * the typed quantities, returnCorrection compares them with the sent lines, and the result is
 * written through changeRequest. Refusal leads to a second dialog that asks for the reason. Both
 * paths wait for the user, so each looks the request up again with stillOpen before it writes, and
 * ends silently if nothing is found. The dialogs keep their input in local state and hand it back
 * only through close.
 */
import Button from '@mui/material/Button';
import TextField from '@mui/material/TextField';
import { useState } from 'react';
import type { SessionState } from '#/account/SessionState';
import { OptionRow } from '#/kit/controls/OptionRow';
import { DialogColumn } from '#/kit/dialogs/DialogColumn';
import { DialogFrame } from '#/kit/dialogs/DialogFrame';
import { FormDialog } from '#/kit/dialogs/FormDialog';
import { showSnackMessage } from '#/kit/dialogs/showSnackMessage';
import { openDialog } from '#/kit/pages/pageStack';
import { UnsavedChangesGuard } from '#/kit/pages/UnsavedChangesGuard';
import { formatDecimalTr } from '#/kit/text/numbers';
import { areReadable, CountedLines } from '#/materials/CountedLines';
import { changeRequest, depotActor, stillOpen } from '#/materials/depot/changeRequest';
import { quantityOf } from '#/materials/depot/requestTexts';
import { returnCorrection } from '#/materials/depot/returnCorrection';
import type { MaterialRequestRecord } from '#/model/materialRequest';
import { returnReceiptFields, returnRefusalFields } from '#/model/materialRequestSteps';
import styles from './reason.module.css';

type Request = MaterialRequestRecord;

/** A technician brings material back: counted, it leaves his vehicle. What didn't come stays in it. */
export async function reviewReturnDelivery(session: SessionState, request: Request): Promise<void> {
  // The answer has three forms: 'refused', the typed counts, or undefined when the dialog was
  // cancelled. The string has to be handled before the counts are read.
  const answer = await openDialog(ReceiveReturnDialog, { request });
  if (answer === 'refused') return refuseReturn(session, request);
  if (!answer) return;
  // Typed values are matched to lines by position. With 10 sent and 7 typed, kept holds the line
  // with 7 and note describes the change. With 12 typed the count is clamped to 10, so there is no
  // note.
  const { kept, note } = returnCorrection(request.kalemler, answer.typed);
  // A receipt without lines is never written; a return of which nothing came has to go through the
  // refusal, which records a reason.
  if (kept.length === 0) return showSnackMessage('Hiçbiri gelmediyse "Onaylamıyorum" de.');
  const latest = stillOpen(session.openMaterialRequests, request);
  if (!latest) return;

  const { repository } = session;
  // Without a note the counts agree with what was sent, within the rounding tolerance, and no
  // corrected lines are passed on.
  const corrected = note === undefined ? undefined : { lines: kept, note };
  const counted = { backToStock: answer.backToStock, corrected };
  changeRequest(
    repository,
    latest,
    returnReceiptFields(counted, depotActor(repository), new Date()),
    'Teslim',
  );
  showSnackMessage(
    corrected
      ? 'İade düzeltilerek teslim alındı; eksik kalan ustanın aracında.'
      : 'İade teslim alındı; ustanın zimmetinden düştü.',
  );
}

async function refuseReturn(session: SessionState, request: Request): Promise<void> {
  const reason = await openDialog(RefuseReturnDialog, {});
  if (reason === undefined) return;
  // An empty reason differs from undefined: it was submitted, so the user is told why nothing
  // happened, whereas cancelling stays silent.
  if (reason.trim() === '') return showSnackMessage('Sebebi yaz; usta görür.');
  const latest = stillOpen(session.openMaterialRequests, request);
  if (!latest) return;
  const { repository } = session;
  const fields = returnRefusalFields(reason, repository.actorName, new Date());
  changeRequest(repository, latest, fields, 'İade reddi');
  showSnackMessage('İade onaylanmadı; malzeme ustanın aracında kaldı.');
}

interface TypedReturn {
  /** By line, as typed. */
  typed: string[];
  backToStock: boolean;
}

interface ReceiveReturnDialogProps {
  request: Request;
  /**
   * Called without an argument when the user cancels.
   */
  close: (answer?: TypedReturn | 'refused') => void;
}

function ReceiveReturnDialog({ request: { kalemler, ustaAd, stokaGeri }, close }: ReceiveReturnDialogProps) {
  // Computed once, so the same array serves as starting value and as reference for the unsaved
  // changes check, which compares identity. A fresh array on each render would make the dialog
  // look edited from the start.
  const [claimed] = useState(() => kalemler.map(({ miktar }) => formatDecimalTr(miktar)));
  const [typed, setTyped] = useState(claimed);
  // Starts from the choice stored in the request; the depot can override it.
  const [backToStock, setBackToStock] = useState(stokaGeri);
  // Submitting closes the dialog only when areReadable accepts the fields; otherwise it stays open
  // with what was typed.
  return (
    <DialogFrame
      title="İadeyi teslim al"
      onSubmit={() => areReadable(kalemler, typed) && close({ typed, backToStock })}
      actions={
        <>
          <Button color="error" onClick={() => close('refused')}>
            Onaylamıyorum
          </Button>
          <Button onClick={() => close()}>Vazgeç</Button>
          <Button type="submit" variant="contained">
            Teslim aldım
          </Button>
        </>
      }
    >
      <UnsavedChangesGuard isDirty={() => typed !== claimed} />
      <DialogColumn>
        <p>{ustaAd || 'Usta'} şunları getirdiğini yazdı. Eksik ya da farklı geldiyse gelen miktarı düzelt.</p>
        <CountedLines
          lines={kalemler}
          label="Gelen"
          detailOf={(line) => `Usta: ${quantityOf(line)}`}
          typed={typed}
          onTyped={setTyped}
        />
        <OptionRow
          kind="box"
          label="Stoğa geri ekle"
          detail="Bozuksa işareti kaldır"
          on={backToStock}
          onChanged={setBackToStock}
        />
      </DialogColumn>
    </DialogFrame>
  );
}

function RefuseReturnDialog({ close }: { close: (reason?: string) => void }) {
  // A blank reason is passed on as it is; refuseReturn rejects it after the dialog has closed.
  const [reason, setReason] = useState('');
  return (
    <FormDialog
      title="İadeyi onaylamıyorum"
      submitLabel="Onaylamıyorum"
      onSubmit={() => close(reason)}
      onCancel={() => close()}
    >
      <TextField
        className={styles.reason}
        label="Sebep (ör. yanlış ürün getirildi)"
        autoFocus
        fullWidth
        value={reason}
        onChange={({ target }) => setReason(target.value)}
        slotProps={{ htmlInput: { autoCapitalize: 'sentences' } }}
      />
    </FormDialog>
  );
}
