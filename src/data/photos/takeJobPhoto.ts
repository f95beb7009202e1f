import { largestPhoto } from '#/data/fileStore';
import { askCameraPermission } from '#/kit/dialogs/askCameraPermission';
import { handleCameraError } from '#/kit/dialogs/handleCameraError';
import { showSnackMessage } from '#/kit/dialogs/showSnackMessage';
import { choosePhoto, type PhotoOutcome, takePhoto } from '#/platform/camera';

export const mostJobPhotos = 4;

interface PhotoWish {
  source?: 'camera' | 'gallery';
  /** It is scaled down to fit in a square of this side. */
  maxSide?: number;
  /** Up to 100; papers have to stay readable. */
  quality?: number;
  /** Said of a photo that the file store wouldn't take. */
  tooLarge?: string;
}

/** One photo, small enough for a bad connection. Undefined when there is none, which has been said then. */
export async function takeJobPhoto({
  source = 'camera',
  maxSide = 1600,
  quality = 70,
  tooLarge = 'Fotoğraf çok büyük; yeniden çek.',
}: PhotoWish = {}): Promise<Uint8Array<ArrayBuffer> | undefined> {
  if (source === 'camera' && !(await askCameraPermission())) return undefined;
  const photo = await (source === 'camera' ? takePhoto : choosePhoto)({ maxSide, quality });
  if (!(photo instanceof Uint8Array)) {
    tellFailure(photo, source);
    return undefined;
  }
  if (photo.length <= largestPhoto) return photo;
  showSnackMessage(tooLarge);
  return undefined;
}

function tellFailure(outcome: Exclude<PhotoOutcome, Uint8Array>, source: 'camera' | 'gallery') {
  if (outcome === 'cancelled') return;
  if (source === 'camera') handleCameraError(outcome);
  else showSnackMessage('Fotoğraf alınamadı.');
}
