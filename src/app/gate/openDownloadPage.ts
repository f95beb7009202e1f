import { showSnackMessage } from '#/kit/dialogs/showSnackMessage';
import { downloadPage } from '#/platform/deployment';
import { openOutside } from '#/platform/links';

export async function openDownloadPage(): Promise<void> {
  if (await openOutside(downloadPage)) return;
  showSnackMessage(`Sayfa açılamadı. Adres: ${downloadPage.replace(/^\w+:\/\//, '')}`);
}
