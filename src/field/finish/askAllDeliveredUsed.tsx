/*
 * Puts the question about the delivered lines into a dialog and resolves with the button that was
 * pressed. Callers must tell three results apart: true, false and undefined.
 */
import Button from '@mui/material/Button';
import { allUsedQuestion, type DeliveredLine } from '#/field/finish/usedMaterial';
import { DialogFrame } from '#/kit/dialogs/DialogFrame';
import { openDialog } from '#/kit/pages/pageStack';

/** Undefined when the question was left without an answer. */
export const askAllDeliveredUsed = (empty: readonly DeliveredLine[]): Promise<boolean | undefined> =>
  openDialog(AllUsedDialog, { text: allUsedQuestion(empty) });

/**
 * False is a real answer, that the amounts will be typed by hand, so a mere check for a falsy
 * result would mix it up with leaving the dialog.
 */
function AllUsedDialog({ text, close }: { text: string; close: (allUsed?: boolean) => void }) {
  return (
    <DialogFrame
      title="Hepsi kullanıldı mı?"
      actions={
        <>
          <Button onClick={() => close(false)}>Hayır, miktarı yazacağım</Button>
          <Button variant="contained" onClick={() => close(true)}>
            Evet, hepsi
          </Button>
        </>
      }
    >
      {text}
    </DialogFrame>
  );
}
