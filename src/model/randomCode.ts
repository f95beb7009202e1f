/** Without l, i, o, 0 and 1: people read these codes to each other. */
const alphabet = 'abcdefghjkmnpqrstuvwxyz23456789';
/** A byte from here on would favour the first letters. */
const fairBytes = 256 - (256 % alphabet.length);

export function randomCode(length: number): string {
  let code = '';
  while (code.length < length) {
    const [byte] = crypto.getRandomValues(new Uint8Array(1));
    if (byte! < fairBytes) code += alphabet[byte! % alphabet.length];
  }
  return code;
}

/** A first password. */
export const randomCode8 = () => randomCode(8);
