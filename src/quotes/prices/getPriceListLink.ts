import { within } from '#/data/cloudFailure';
import { callFunction } from '#/data/cloudFunctions';
import { confirmAction } from '#/kit/dialogs/confirmAction';
import { showSnackMessage } from '#/kit/dialogs/showSnackMessage';
import { messageClosing } from '#/model/customerMessages';
import type { UserRecord } from '#/model/user';
import { copyToClipboard } from '#/platform/clipboard';
import { webAddress } from '#/platform/deployment';

/** Where customers read the list; the key is its secret part. */
const buildPriceListLink = (key: string) => webAddress(`/f/${key}`);

export const priceListMessage = (link: string, business: UserRecord) =>
  `Merhaba,\nGüncel fiyat listemizi bu bağlantıdan görebilirsiniz:\n${link}${messageClosing(business)}`;

async function requestPriceListKey(renew = false): Promise<string> {
  const request = callFunction('fiyatLinkiAl', renew ? { yenile: true } : {}, {
    seconds: 10,
  });
  const { anahtar } = await within(10, request);
  if (typeof anahtar !== 'string' || !anahtar) throw new Error('Bağlantı alınamadı.');
  return anahtar;
}

/** Undefined when the server can't be asked, which has been said then. */
export async function getPriceListLink(): Promise<string | undefined> {
  try {
    return buildPriceListLink(await requestPriceListKey());
  } catch (error) {
    console.error('Fiyat listesi bağlantısı alınamadı: ', error);
    showSnackMessage('Bağlantı alınamadı. İnterneti kontrol edip yeniden dene.');
    return undefined;
  }
}

export const confirmNewPriceListLink = () =>
  confirmAction({
    title: 'Bağlantı yenilensin mi?',
    text: 'Eski bağlantı ve asılı listedeki QR artık açılmaz (en geç birkaç dakika içinde). Yeni bağlantıyı müşterilerine yeniden gönder, asılı listeyi yeniden yazdır.',
    yes: 'Yenile',
  });

/** The old address stops working. */
export async function renewPriceListLink(oldKey: string): Promise<void> {
  try {
    const key = await requestPriceListKey(true);
    if (key === oldKey) return showSnackMessage('Bağlantı yenilenemedi. Biraz sonra yeniden dene.');
    const isCopied = await copyToClipboard(buildPriceListLink(key));
    showSnackMessage(
      isCopied
        ? 'Bağlantı yenilendi, yenisi kopyalandı. Eskisi açılmaz.'
        : 'Bağlantı yenilendi; eskisi açılmaz. Yenisini "Bağlantıyı gönder" ile paylaş.',
    );
  } catch (error) {
    console.error('Fiyat listesi bağlantısı yenilenemedi: ', error);
    showSnackMessage('Bağlantı yenilenemedi. İnterneti kontrol edip yeniden dene.');
  }
}
