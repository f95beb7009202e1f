import { SheetFrame } from '#/kit/dialogs/DialogFrame';
import { SheetAction } from '#/kit/dialogs/SheetAction';
import { openDialog } from '#/kit/pages/pageStack';
import IconCamera from '~icons/ic/outline-photo-camera';
import IconGallery from '~icons/ic/outline-photo-library';

type PhotoSource = 'camera' | 'gallery';

/** Undefined when the sheet was left without a choice. */
export const askPhotoSource = (cameraLabel = 'Kamerayla çek') =>
  openDialog(PhotoSourceSheet, { cameraLabel });

interface PhotoSourceSheetProps {
  cameraLabel: string;
  close: (source?: PhotoSource) => void;
}

function PhotoSourceSheet({ cameraLabel, close }: PhotoSourceSheetProps) {
  return (
    <SheetFrame>
      <SheetAction icon={IconCamera} label={cameraLabel} onTap={() => close('camera')} />
      <SheetAction icon={IconGallery} label="Galeriden seç" onTap={() => close('gallery')} />
    </SheetFrame>
  );
}
