import { beforeEach, expect, test, vi } from 'vitest';
import {
  createStaffSignIn,
  tryUserNameVariants,
  UserNameTakenError,
} from '#/account/admin/createStaffSignIn';
import { callFunction } from '#/data/cloudFunctions';

vi.mock('#/data/cloudFunctions', () => ({ callFunction: vi.fn() }));
const ask = vi.mocked(callFunction);

const refusal = (code: string) => Object.assign(new Error('Olmadı.'), { code: `functions/${code}` });
const stored = vi.fn(async (_uid: string) => {});
const open = (name: string) => createStaffSignIn(name, 'kombi-2026', stored);
beforeEach(() => {
  ask.mockReset();
  stored.mockClear();
});

test('a made-up name that is taken is numbered; a typed one is refused', async () => {
  ask.mockRejectedValueOnce(refusal('already-exists')).mockResolvedValueOnce({ uid: 'u2' });
  expect(await tryUserNameVariants('ali', open)).toBe('ali2');
  expect(stored.mock.calls).toEqual([['u2']]);
  ask.mockRejectedValueOnce(refusal('already-exists'));
  await expect(open('ali')).rejects.toBeInstanceOf(UserNameTakenError);
});

test('any other failure ends the search for a free name', async () => {
  ask.mockRejectedValue(refusal('unavailable'));
  await expect(tryUserNameVariants('can', open)).rejects.toThrow('Olmadı.');
  expect(ask).toHaveBeenCalledOnce();
  expect(stored).not.toHaveBeenCalled();
});
