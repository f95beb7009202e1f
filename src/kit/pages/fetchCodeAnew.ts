import { showNoticeDialog } from '#/kit/dialogs/showNoticeDialog';
import { openAnew } from '#/kit/pages/openAnew';

/**
 * For the button that stands where code didn't come. Many browsers remember a file that broke off for as long as the
 * page lives, and an update of the server takes the files of the version before with it: asking again never helps.
 */
export async function fetchCodeAnew(): Promise<'busy' | 'unreachable' | undefined> {
  const obstacle = await openAnew();
  if (obstacle === 'busy') {
    await showNoticeDialog({
      title: 'Önce işini kaydet',
      text: 'Burası ancak uygulama yenilenince açılır. Yarım kalan işini kaydet, sonra yeniden dene.',
    });
  }
  return obstacle;
}
