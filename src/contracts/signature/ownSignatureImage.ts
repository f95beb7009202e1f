import { showSnackMessage } from '#/kit/dialogs/showSnackMessage';
import { isSigned, type Strokes } from '#/kit/signature/strokes';
import { strokesToPng } from '#/kit/signature/strokesToPng';
import { toBase64 } from '#/platform/base64';

interface OwnSignatureLimits {
  /** Of the text: documents are kept with it inside. */
  longest: number;
  /** Whether the page is still there. */
  isWanted: () => boolean;
}

/** What a member of the firm has drawn, in Base64. Undefined when it can't be used; then he is told why. */
export async function ownSignatureImage(
  strokes: Strokes,
  { longest, isWanted }: OwnSignatureLimits,
): Promise<string | undefined> {
  if (!isSigned(strokes)) return void showSnackMessage('İmzanı kutunun içine at.');
  const drawn = await strokesToPng(strokes);
  if (!isWanted()) return;
  const png = drawn ? toBase64(drawn) : '';
  if (!png) return void showSnackMessage('İmza alınamadı; yeniden at.');
  if (png.length > longest) {
    return void showSnackMessage('İmza çok karışık oldu; temizleyip daha sade at.');
  }
  return png;
}
