import Button from '@mui/material/Button';
import { DialogFrame } from '#/kit/dialogs/DialogFrame';
import { openDialog } from '#/kit/pages/pageStack';
import type { DuplicateCardMatch } from '#/stock/card/productProblem';

type Answer = 'open' | 'save';

/** Undefined when he goes back to what he typed. */
export const askAboutDuplicate = (match: DuplicateCardMatch): Promise<Answer | undefined> =>
  openDialog(DuplicateCardDialog, match);

interface DuplicateCardDialogProps extends DuplicateCardMatch {
  close: (answer?: Answer) => void;
}

function DuplicateCardDialog({ byBarcode, card, close }: DuplicateCardDialogProps) {
  const found = byBarcode ? `Bu barkod "${card.ad}" kartında` : `"${card.ad}" adında bir kart var`;
  return (
    <DialogFrame
      title={byBarcode ? 'Bu barkod başka kartta' : 'Aynı adda kart var'}
      actions={
        <>
          <Button onClick={() => close()}>Vazgeç</Button>
          <Button onClick={() => close('save')}>Yine de kaydet</Button>
          <Button variant="contained" onClick={() => close('open')}>
            Kartı aç
          </Button>
        </>
      }
    >
      {found}
      {!card.aktif && ' (arşivde)'}. İkinci kart stoğu ve maliyeti ikiye böler; çoğu zaman var olan kartı
      açmak doğrudur.
    </DialogFrame>
  );
}
