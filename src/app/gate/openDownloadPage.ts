import { showSnackMessage } from '#/kit/dialogs/showSnackMessage';
import { downloadPage } from '#/platform/deployment';
import { openOutside } from '#/platform/links';

export async function openDownloadPage(): Promise<void> {
  const page = downloadPage();
  // Without one, everybody works in a browser, which has the new version when it loads the page again.
  if (!page) return window.location.reload();
  if (await openOutside(page)) return;
  showSnackMessage(`Sayfa açılamadı. Adres: ${page.replace(/^\w+:\/\//, '')}`);
}
