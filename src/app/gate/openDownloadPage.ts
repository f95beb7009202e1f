import { fetchNewVersion } from '#/app/gate/fetchNewVersion';
import { within } from '#/data/cloudFailure';
import { showSnackMessage } from '#/kit/dialogs/showSnackMessage';
import { whileBusy } from '#/kit/dialogs/whileBusy';
import { downloadPage } from '#/platform/deployment';
import { openOutside } from '#/platform/links';

export async function openDownloadPage(): Promise<void> {
  const page = downloadPage();
  // Without one, everybody works in a browser.
  if (!page) return openNewVersion();
  if (await openOutside(page)) return;
  showSnackMessage(`Sayfa açılamadı. Adres: ${page.replace(/^\w+:\/\//, '')}`);
}

async function openNewVersion() {
  try {
    await whileBusy('Yeni sürüm alınıyor…', within(300, fetchNewVersion()));
  } catch (error) {
    console.error('Yeni sürüm alınamadı: ', error);
    return showSnackMessage('Yeni sürüm alınamadı. İnternet bağlantını kontrol edip yeniden dene.');
  }
  window.location.reload();
}
