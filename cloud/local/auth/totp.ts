import { createHmac, randomBytes } from 'node:crypto';

/** One-time codes as authenticator apps make them: RFC 6238 with SHA-1, six digits, 30 seconds. */
export const stepSeconds = 30;
export const codeLength = 6;

const alphabet = 'ABCDEFGHIJKLMNOPQRSTUVWXYZ234567';

/** 160 bits in Base32, as the apps take it. */
export const newTotpSecret = () => [...randomBytes(32)].map((byte) => alphabet[byte % 32]).join('');

function decodeBase32(text: string): Buffer {
  const bits = [...text].map((letter) => alphabet.indexOf(letter).toString(2).padStart(5, '0')).join('');
  return Buffer.from((bits.match(/.{8}/g) ?? []).map((byte) => Number.parseInt(byte, 2)));
}

export const stepAt = (milliseconds: number) => Math.floor(milliseconds / 1000 / stepSeconds);

export function totpCode(secret: string, step: number): string {
  const counter = Buffer.alloc(8);
  counter.writeBigUInt64BE(BigInt(step));
  const hash = createHmac('sha1', decodeBase32(secret)).update(counter).digest();
  const offset = hash.at(-1)! & 15;
  const number = (hash.readUInt32BE(offset) & 0x7fffffff) % 10 ** codeLength;
  return String(number).padStart(codeLength, '0');
}

/**
 * The step that the code belongs to, if it is a good one: phones' clocks may be a step off. A code that isn't
 * newer than the last one used is refused, since somebody may have looked over the shoulder.
 */
export function acceptedStep(
  secret: string,
  code: string,
  now: number,
  lastStep: number,
): number | undefined {
  const step = stepAt(now);
  return [step - 1, step, step + 1].find((near) => near > lastStep && totpCode(secret, near) === code);
}
