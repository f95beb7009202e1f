import { showSnackMessage } from '#/kit/dialogs/showSnackMessage';
import { openAppSettings } from '#/platform/permissions';

/** Says why no picture came from the camera, and leads to where its permission is given. */
export function handleCameraError(outcome: 'refused' | 'failed') {
  if (outcome === 'refused') {
    showSnackMessage('Kamera izni kapalı. Ayarlardan açabilirsin.', 'Ayarları aç', openAppSettings);
  } else showSnackMessage('Kamera açılamadı.');
}
