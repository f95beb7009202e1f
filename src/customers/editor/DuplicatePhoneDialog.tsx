import Button from '@mui/material/Button';
import { DialogFrame } from '#/kit/dialogs/DialogFrame';
import { openDialog } from '#/kit/pages/pageStack';
import { type CustomerRecord, customerDisplayName } from '#/model/customer';

interface DuplicatePhone {
  found: CustomerRecord;
  isNew: boolean;
  pickMode: boolean;
}
/** Go to the one who is there, or save all the same. */
type Answer = 'ac' | 'yine';

export const showDuplicatePhoneDialog = (question: DuplicatePhone): Promise<Answer | undefined> =>
  openDialog(DuplicatePhoneDialog, question);

function DuplicatePhoneDialog({
  found,
  isNew,
  pickMode,
  close,
}: DuplicatePhone & { close: (answer?: Answer) => void }) {
  return (
    <DialogFrame
      title="Bu numara kayıtlı"
      actions={
        <>
          <Button onClick={() => close()}>Vazgeç</Button>
          <Button onClick={() => close('yine')}>{isNew ? 'Yine de yeni aç' : 'Yine de kaydet'}</Button>
          {isNew && (
            <Button variant="contained" onClick={() => close('ac')}>
              {pickMode ? 'Bu müşteriyi seç' : 'Kartını aç'}
            </Button>
          )}
        </>
      }
    >
      {customerDisplayName(found)}
      {found.arsiv && ' (arşivde)'} bu numarayla kayıtlı. Aynı kişi ikinci kez açılırsa cihazları ve borcu iki
      karta bölünür.
    </DialogFrame>
  );
}
