/** The phone's secure source of chance; so many bytes as lower-case hexadecimal digits. */
export const randomHex = (bytes: number): string =>
  Array.from(crypto.getRandomValues(new Uint8Array(bytes)), (byte) =>
    byte.toString(16).padStart(2, '0'),
  ).join('');

/** So many characters of an alphabet, each as likely as the others. */
export function randomText(length: number, alphabet: string): string {
  // Bytes beyond the last whole round of the alphabet would favour its first characters.
  const usable = 256 - (256 % alphabet.length);
  let text = '';
  while (text.length < length) {
    const [byte] = crypto.getRandomValues(new Uint8Array(1));
    if (byte! < usable) text += alphabet[byte! % alphabet.length];
  }
  return text;
}
