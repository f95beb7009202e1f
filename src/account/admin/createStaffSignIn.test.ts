import Database from 'better-sqlite3';
import { afterAll, beforeAll, expect, test, vi } from 'vitest';
import { openAccounts } from '#cloud/local/auth/openAccounts';
import { listen } from '#cloud/local/http/listen';

const service = openAccounts(new Database(':memory:'), { secret: 'test', now: Date.now });
let server: Awaited<ReturnType<typeof listen>>;
let opening: typeof import('#/account/admin/createStaffSignIn');
beforeAll(async () => {
  server = await listen([service.route], { port: 0, host: '127.0.0.1' });
  vi.stubGlobal('location', { origin: server.url });
  opening = await import('#/account/admin/createStaffSignIn');
});
afterAll(() => server.close());

const password = 'kombi-2026';
const stored = async () => {};

test('a taken name is numbered; a typed one is refused', async () => {
  const open = (name: string) => opening.createStaffSignIn(name, password, stored);
  expect(await opening.tryUserNameVariants('ali', open)).toBe('ali');
  expect(await opening.tryUserNameVariants('ali', open)).toBe('ali2');
  await expect(open('Ali')).rejects.toBeInstanceOf(opening.UserNameTakenError);
});

test('a sign-in whose record was refused is taken back, and its name is free again', async () => {
  const refused = new Error('refused');
  const failing = opening.createStaffSignIn('veli', password, () => Promise.reject(refused));
  await expect(failing).rejects.toBe(refused);
  const write = vi.fn(stored);
  await opening.createStaffSignIn('veli', password, write);
  expect(write).toHaveBeenCalledOnce();
});

test('any other failure ends the search for a free name', async () => {
  const open = vi.fn(() => Promise.reject(new Error('no connection')));
  await expect(opening.tryUserNameVariants('can', open)).rejects.toThrow('no connection');
  expect(open).toHaveBeenCalledOnce();
});
