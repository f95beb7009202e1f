import type { ComponentType } from 'react';
import { showNoticeDialog } from '#/kit/dialogs/showNoticeDialog';
import { openAnew } from '#/kit/pages/openAnew';
import type { Page } from '#/kit/pages/page';

/**
 * For "Yeniden dene" on a page whose code didn't come. An update of the server takes the files of the version before
 * with it, and where the browser keeps none, as without TLS, asking for them again never helps.
 */
export function loadPageAgain(page: Page<object, unknown>): Promise<ComponentType<object>> {
  const code = page.load();
  code.catch(takeNewVersion);
  return code;
}

async function takeNewVersion() {
  if ((await openAnew()) !== 'busy') return;
  await showNoticeDialog({
    title: 'Ortafel güncellendi',
    text: 'Bu sayfa yeni sürümle açılır. Önce geri dönüp yarım kalan işini kaydet, sonra yeniden dene.',
  });
}
