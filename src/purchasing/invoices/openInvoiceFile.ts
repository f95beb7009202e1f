import { callFunction } from '#/data/cloudFunctions';
import { describeCallableErrorPreferServerText } from '#/data/errorTexts';
import { showSnackMessage } from '#/kit/dialogs/showSnackMessage';
import { openOutside } from '#/platform/links';

/** Shows the file that an invoice was read from. The link is good for ten minutes, so each time a new one is made. */
export async function openInvoiceFile(faturaId: string): Promise<void> {
  try {
    const { url } = await callFunction('faturaDosyasiAc', { faturaId });
    if (typeof url !== 'string' || url === '') throw new Error('Bağlantı alınamadı');
    if (!(await openOutside(url))) showSnackMessage('Dosya açılamadı.');
  } catch (error) {
    showSnackMessage(describeCallableErrorPreferServerText(error));
  }
}
