import { randomBytes, type ScryptOptions, scrypt, timingSafeEqual } from 'node:crypto';
import { promisify } from 'node:util';

const keyLength = 32;
const cost: ScryptOptions = { N: 16384, r: 8, p: 1 };

/** It runs on the few threads that read files, too: more at once, and everybody would wait for the application. */
const mostAtOnce = 2;
let running = 0;
const waiting: (() => void)[] = [];

/** Runs beside the server, which goes on answering. */
async function derive(password: string, salt: Buffer): Promise<Buffer> {
  if (running < mostAtOnce) running++;
  else await new Promise<void>((resolve) => waiting.push(resolve));
  try {
    return await promisify<string, Buffer, number, ScryptOptions, Buffer>(scrypt)(
      password,
      salt,
      keyLength,
      cost,
    );
  } finally {
    const next = waiting.shift();
    if (next) next();
    else running--;
  }
}

export async function hashPassword(password: string): Promise<string> {
  const salt = randomBytes(16);
  const key = await derive(password, salt);
  return `${salt.toString('base64')}:${key.toString('base64')}`;
}

/** Takes as long without a stored password, so that the time doesn't tell whether an address is known. */
export async function passwordMatches(password: string, stored: string | null | undefined): Promise<boolean> {
  const [salt = '', key = ''] = (stored ?? ':').split(':');
  const derived = await derive(password, Buffer.from(salt, 'base64'));
  const expected = Buffer.from(key, 'base64');
  return expected.length === keyLength && timingSafeEqual(derived, expected);
}
