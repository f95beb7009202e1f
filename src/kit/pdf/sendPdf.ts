import { showSnackMessage } from '#/kit/dialogs/showSnackMessage';
import { safeFileName } from '#/kit/text/fileNames';
import { printPdfA4 } from '#/platform/print';
import { shareFile } from '#/platform/share';

type Bytes = Uint8Array<ArrayBuffer>;

/**
 * True when the document was handed on, false when the phone's sheet was dismissed. What has a message for
 * somebody and could only be downloaded hasn't reached him yet. Failures go to the caller.
 */
export async function sharePdf(bytes: Bytes, fileName: string, message = ''): Promise<boolean> {
  const way = await shareFile({ bytes, name: safeFileName(fileName), ...(message && { text: message }) });
  if (way === 'downloaded' && message) {
    showSnackMessage("PDF indirildi. Göndermek için WhatsApp'ta ekle.");
  }
  return way !== undefined;
}

/** Never fails itself: it says what went wrong. */
export async function printPdf(build: () => Promise<Bytes>, name: string) {
  try {
    await printPdfA4(await build(), name);
  } catch (error) {
    reportPdfFailure(error, 'Yazdırılamadı. Yeniden dene.');
  }
}

export function reportPdfFailure(
  error: unknown,
  message = 'Gönderilemedi. İnternetini kontrol edip yeniden dene.',
) {
  console.error('PDF işlemi başarısız:', error);
  showSnackMessage(message);
}
