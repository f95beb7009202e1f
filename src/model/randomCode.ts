/** Without l, i, o, 0 and 1: people read these codes to each other. */
const alphabet = 'abcdefghjkmnpqrstuvwxyz23456789';
/** A byte from here on would favour the first letters. */
const fairBytes = 256 - (256 % alphabet.length);

/** A first password: eight characters, each drawn evenly. */
export function randomCode8(): string {
  let code = '';
  while (code.length < 8) {
    const [byte] = crypto.getRandomValues(new Uint8Array(1));
    if (byte! < fairBytes) code += alphabet[byte! % alphabet.length];
  }
  return code;
}
