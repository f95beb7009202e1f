/*
 * Checks when a verification link is built from the record's own key, when the server is asked for
 * one, and when there is no link at all. The server call is replaced by a mock that is reset
 * before each test.
 */
import { beforeEach, expect, test, vi } from 'vitest';
import { callFunction } from '#/data/cloudFunctions';
import { serviceFormVerificationLink } from '#/field/formpdf/serviceFormVerificationLink';

// Vitest moves this above the imports, so the module under test already gets the mock.
vi.mock('#/data/cloudFunctions', () => ({ callFunction: vi.fn() }));
const server = vi.mocked(callFunction);
beforeEach(() => {
  server.mockReset();
  vi.stubEnv('VITE_WEB_ADDRESS', 'https://ortafel.example');
});

const linkWith = (dogrulamaAnahtari: string, id = 'j') =>
  serviceFormVerificationLink('is', { id, dogrulamaAnahtari });

test('a form that has its key gets its code in a cellar too', async () => {
  // 20 and 40 characters: both ends of the accepted length.
  for (const key of ['a-_Z'.repeat(5), 'a1'.repeat(20)]) {
    expect(await linkWith(key)).toBe(`https://ortafel.example/d/${key}`);
  }
  expect(server).not.toHaveBeenCalled();
});

test('without a usable key the server is asked; without its answer the form goes without a code', async () => {
  server.mockResolvedValue({ anahtar: 'yeni' });
  for (const key of ['', 'a'.repeat(19), 'a'.repeat(41), `${'a'.repeat(20)}ş`, `${'a'.repeat(20)}.`]) {
    expect(await linkWith(key)).toBe('https://ortafel.example/d/yeni');
  }
  // Forgets the earlier calls but keeps the answer, so the check below counts only the record
  // without an id.
  server.mockClear();
  expect(await linkWith('', '')).toBeUndefined();
  expect(server).not.toHaveBeenCalled();

  vi.spyOn(console, 'error').mockImplementation(() => {});
  server.mockResolvedValueOnce({}).mockRejectedValueOnce(new Error('internal'));
  expect([await linkWith(''), await linkWith('')]).toEqual([undefined, undefined]);
});
