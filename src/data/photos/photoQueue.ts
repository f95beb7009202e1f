import { currentUserUid } from '#/data/currentUserUid';
import { deleteStorageObjectQuietly, photoExistsInStorage, uploadPhotoBytes } from '#/data/fileStore';
import { PhotoUploadQueue } from '#/data/photos/PhotoUploadQueue';
import { isFinishingPhotoPath } from '#/data/photos/photoPaths';
import type { LostPhoto } from '#/data/photos/photoTask';
import { showSnackMessage } from '#/kit/dialogs/showSnackMessage';
import { photoQueueFolder } from '#/platform/files';
import { showLocalNotification } from '#/platform/notifications';

const notificationId = 1100;

const lostPhotoNoticeText = (path: string) =>
  isFinishingPhotoPath(path)
    ? 'İşi bitirirken ya da eksik kapatırken çektiğin bir fotoğraf telefonda bulunamadı. Ofise haber ver.'
    : 'Bir iş fotoğrafı telefonda bulunamadı. İşin fotoğraflarında "Telefonda bulunamadı" yazanı silip yeniden çek.';

function onPhotoLost({ storageYolu }: LostPhoto): void {
  showSnackMessage('Bir fotoğraf telefonda bulunamadı; gönderilemedi.');
  void showLocalNotification('Fotoğraf gönderilemedi', lostPhotoNoticeText(storageYolu), '', notificationId);
}

/** The one queue of this phone. */
export const photoQueue = new PhotoUploadQueue({
  folder: photoQueueFolder,
  signedInUid: currentUserUid.get,
  uploadPhotoBytes,
  photoExistsInStorage,
  deleteStorageObjectQuietly,
  onPhotoLost,
});
