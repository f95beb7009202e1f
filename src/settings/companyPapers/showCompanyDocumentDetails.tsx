/*
 * Opens a sheet with one company document: its name as the title, the known facts in a line, and
 * its photo or a notice that there is none. The caller gets the dialog's outcome from openDialog
 * and has to open the editor itself; the sheet merely reports the wish.
 */
import Button from '@mui/material/Button';
import { SheetFrame } from '#/kit/dialogs/DialogFrame';
import { openDialog } from '#/kit/pages/pageStack';
import { IconNoticeRow } from '#/kit/views/IconNoticeRow';
import type { CompanyDocumentRecord } from '#/model/companyDocument';
import { CompanyDocumentPhotoView } from '#/settings/companyPapers/CompanyDocumentPhotoView';
import { companyDocumentFacts } from '#/settings/companyPapers/companyDocumentTexts';
import IconEdit from '~icons/ic/outline-edit';
import IconPhoto from '~icons/ic/outline-photo';

interface DetailsSheetProps {
  document: CompanyDocumentRecord;
  /**
   * Decides whether the edit button is there at all; without it the sheet can't give "edit".
   */
  mayEdit: boolean;
  /**
   * Called with "edit" by the button; without an argument nothing was chosen.
   */
  close: (choice?: 'edit') => void;
}

/** To be held under somebody's nose. Gives "edit" when that was tapped. */
export const showCompanyDocumentDetails = (document: CompanyDocumentRecord, mayEdit: boolean) =>
  openDialog(DetailsSheet, { document, mayEdit });

const DetailsSheet = ({ document, mayEdit, close }: DetailsSheetProps) => (
  <SheetFrame
    title={document.ad}
    actions={
      mayEdit && (
        <Button startIcon={<IconEdit />} onClick={() => close('edit')}>
          Düzenle
        </Button>
      )
    }
  >
    <p style={{ margin: '0 0 12px', color: 'var(--inkMuted)' }}>{companyDocumentFacts(document)}</p>
    {document.foto ? (
      <CompanyDocumentPhotoView path={document.foto} label={document.ad} />
    ) : (
      <IconNoticeRow icon={IconPhoto} message="Belgenin fotoğrafı eklenmemiş." />
    )}
  </SheetFrame>
);
