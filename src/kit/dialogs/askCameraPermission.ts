import { handleCameraError } from '#/kit/dialogs/handleCameraError';
import { showSnackMessage } from '#/kit/dialogs/showSnackMessage';
import { requestPermission } from '#/platform/permissions';

/** Before each photo: the phone asks only when it has no answer yet. A refusal is told. */
export async function askCameraPermission(): Promise<boolean> {
  const permission = await requestPermission('camera');
  if (permission === 'refusedForGood') handleCameraError('refused');
  else if (permission === 'refused') showSnackMessage('Fotoğraf çekmek için kamera izni gerekli.');
  return permission === 'granted';
}
