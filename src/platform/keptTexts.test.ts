import { beforeEach, expect, test, vi } from 'vitest';

const files = vi.hoisted(() => new Map<string, Uint8Array>());
const preferences = vi.hoisted(() => new Map<string, string>());
const writeFile = vi.hoisted(() =>
  vi.fn(async (name: string, bytes: Uint8Array) => void files.set(name, bytes)),
);
const readFile = vi.hoisted(() => vi.fn(async (name: string) => files.get(name) ?? null));
vi.mock('#/platform/files', () => ({
  keptTextFolder: {
    list: async () => [...files.keys()],
    read: readFile,
    writeAtomic: writeFile,
    delete: async (name: string) => void files.delete(name),
  },
}));
vi.mock('@capacitor/preferences', () => ({
  Preferences: {
    get: async ({ key }: { key: string }) => ({ value: preferences.get(key) ?? null }),
    set: async ({ key, value }: { key: string; value: string }) => void preferences.set(key, value),
    remove: async ({ key }: { key: string }) => void preferences.delete(key),
  },
}));

/** As after a restart. */
const start = async () => {
  vi.resetModules();
  return import('#/platform/keptTexts');
};

beforeEach(() => {
  files.clear();
  preferences.clear();
});

test('what a former version kept is there until it is written anew, and doesn’t come back', async () => {
  preferences.set('taslak', 'eski');
  let phone = await start();
  expect(await phone.readKeptText('taslak')).toBe('eski');
  await phone.writeKeptText('taslak', 'yeni');
  expect([await phone.readKeptText('taslak'), preferences.size]).toEqual(['yeni', 0]);
  await phone.removeKeptText('taslak');

  // The browser died before it had put aside its preference.
  preferences.set('taslak', 'eski');
  phone = await start();
  expect(await phone.readKeptText('taslak')).toBe('');
  await phone.writeKeptText('taslak', 'başka');
  expect(await phone.readKeptText('taslak')).toBe('başka');
});

test('a text that can’t be read now is no missing text', async () => {
  const phone = await start();
  await phone.writeKeptText('kuyruk', 'üç fotoğraf');
  preferences.set('kuyruk', 'eski');
  readFile.mockResolvedValueOnce(null);
  await expect(phone.readKeptText('kuyruk')).rejects.toThrow();
  expect(await phone.readKeptText('kuyruk')).toBe('üç fotoğraf');
});

test('the last of several changes holds, and nothing stays of what was removed', async () => {
  const phone = await start();
  void phone.writeKeptText('taslak', 'a');
  void phone.writeKeptText('taslak', 'ab');
  expect(await phone.readKeptText('taslak')).toBe('ab');
  void phone.writeKeptText('taslak', 'abc');
  await phone.removeKeptText('taslak');
  expect(files.size).toBe(0);
});

test('a full browser keeps the latest text all the same', async () => {
  const phone = await start();
  await phone.writeKeptText('taslak', 'eski');
  writeFile.mockRejectedValueOnce(new Error('QuotaExceeded'));
  await phone.writeKeptText('taslak', 'yeni');
  expect(await phone.readKeptText('taslak')).toBe('yeni');
  await phone.writeKeptText('taslak', 'en yeni');
  expect([await phone.readKeptText('taslak'), preferences.size]).toEqual(['en yeni', 0]);
});
