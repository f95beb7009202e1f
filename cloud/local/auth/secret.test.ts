import { mkdtempSync, rmSync, statSync, writeFileSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { afterEach, expect, test } from 'vitest';
import { serverSecret } from '#cloud/local/auth/secret';

const folder = mkdtempSync(join(tmpdir(), 'secret-'));
afterEach(() => rmSync(folder, { recursive: true }));

test('the key is made once, for the owner alone, and a broken one is replaced', () => {
  const secret = serverSecret(folder);
  expect(secret).toMatch(/^[0-9a-f]{64}$/);
  expect(serverSecret(folder)).toBe(secret);
  expect(statSync(join(folder, 'secret')).mode & 0o777).toBe(0o600);

  writeFileSync(join(folder, 'secret'), '');
  expect(serverSecret(folder)).toMatch(/^[0-9a-f]{64}$/);
});
