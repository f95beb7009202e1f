import { isFinishingPhotoPath } from '#/data/photos/photoPaths';
import type { LostPhoto } from '#/data/photos/photoTask';
import { showSnackMessage } from '#/kit/dialogs/showSnackMessage';
import { showLocalNotification } from '#/platform/notifications';

const notificationId = 1100;

const lostPhotoNoticeText = (path: string) =>
  isFinishingPhotoPath(path)
    ? 'İşi bitirirken ya da eksik kapatırken çektiğin bir fotoğraf telefonda bulunamadı. Ofise haber ver.'
    : 'Bir iş fotoğrafı telefonda bulunamadı. İşin fotoğraflarında "Telefonda bulunamadı" yazanı silip yeniden çek.';

export function onPhotoLost({ storageYolu }: LostPhoto): void {
  showSnackMessage('Bir fotoğraf telefonda bulunamadı; gönderilemedi.');
  void showLocalNotification('Fotoğraf gönderilemedi', lostPhotoNoticeText(storageYolu), '', notificationId);
}
