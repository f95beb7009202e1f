const atOnce = 0x8000;

/** Standard Base64, with "=" at its end. */
export function toBase64(bytes: Uint8Array): string {
  let binary = '';
  // Taken in parts: a whole photo would be too many arguments.
  for (let start = 0; start < bytes.length; start += atOnce) {
    binary += String.fromCharCode(...bytes.subarray(start, start + atOnce));
  }
  return btoa(binary);
}

/** Throws when the text isn't Base64. */
export const fromBase64 = (text: string): Uint8Array<ArrayBuffer> =>
  Uint8Array.from(atob(text), (character) => character.charCodeAt(0));
