import { fromBase64 } from '#/platform/base64';

/** The PNG of a stored signature; null when there is none or the text is damaged. */
export function decodeSignatureImage(stored: string | null): Uint8Array<ArrayBuffer> | null {
  if (!stored) return null;
  try {
    return fromBase64(stored);
  } catch {
    return null;
  }
}
