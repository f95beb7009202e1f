import { randomBytes } from 'node:crypto';
import { existsSync, readFileSync, writeFileSync } from 'node:fs';
import { join } from 'node:path';

const length = 64;

/** The key that signs tokens. Made at the first start; whoever reads it can sign in as anybody. */
export function serverSecret(dataDir: string): string {
  const file = join(dataDir, 'secret');
  const kept = existsSync(file) ? readFileSync(file, 'utf8') : '';
  // A shorter one was cut off by a crash while it was written. An empty key would let anybody sign.
  if (kept.length === length) return kept;
  const fresh = randomBytes(length / 2).toString('hex');
  writeFileSync(file, fresh, { mode: 0o600 });
  return fresh;
}
