import { showNoticeDialog } from '#/kit/dialogs/showNoticeDialog';
import { showSnackMessage } from '#/kit/dialogs/showSnackMessage';
import { openAnew } from '#/kit/pages/openAnew';

/**
 * For the button that stands where code didn't come. Many browsers remember a file that broke off for as long as the
 * page lives, and an update of the server takes the files of the version before with it: asking again never helps.
 */
export async function fetchCodeAnew(): Promise<void> {
  const obstacle = await openAnew();
  if (obstacle === 'unreachable') sayCodeIsMissing();
  if (obstacle !== 'busy') return;
  await showNoticeDialog({
    title: 'Önce işini kaydet',
    text: 'Burası ancak uygulama yenilenince açılır. Yarım kalan işini kaydet, sonra yeniden dene.',
  });
}

export const sayCodeIsMissing = () =>
  showSnackMessage('Açılamadı; internet bağlantını kontrol edip yeniden dene.', 'Yenile', fetchCodeAnew);
