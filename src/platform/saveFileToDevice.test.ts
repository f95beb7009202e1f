import { expect, test, vi } from 'vitest';
import { ownPlugin } from '#/platform/ownPlugin';
import { printPdfA4 } from '#/platform/print';
import { saveFileToDevice } from '#/platform/saveFileToDevice';
import { shareFile } from '#/platform/share';

vi.mock('@capacitor/core', () => ({ Capacitor: { isNativePlatform: () => true } }));
vi.mock('#/platform/ownPlugin', () => ({
  hasOwnPlugin: () => true,
  ownPlugin: { dosyaKaydet: vi.fn(), yazdir: vi.fn() },
}));
vi.mock('#/platform/share', () => ({ shareFile: vi.fn(async () => true) }));
vi.mock('#/platform/files', () => ({
  sharingFolder: { writeAtomic: vi.fn(), delete: vi.fn(), uri: async (name: string) => `file:///${name}` },
}));

const bytes = new Uint8Array(3);
const shared = () => vi.mocked(shareFile).mock.calls.map(([{ name }]) => name);

test('what Android neither saves nor prints is shared; whoever cancels shares nothing', async () => {
  vi.spyOn(console, 'warn').mockImplementation(() => {});
  vi.mocked(ownPlugin.dosyaKaydet).mockResolvedValueOnce({ uri: 'content://x' }).mockResolvedValueOnce({});
  expect(await saveFileToDevice(bytes, 'stok.xlsx', 'x')).toBe('content://x');
  expect(await saveFileToDevice(bytes, 'stok.xlsx', 'x')).toBeNull();
  await printPdfA4(bytes, 'Form');
  expect(shared()).toEqual([]);

  vi.mocked(ownPlugin.dosyaKaydet).mockRejectedValue(new Error('no application for it'));
  vi.mocked(ownPlugin.yazdir).mockRejectedValue(new Error('no printers'));
  expect(await saveFileToDevice(bytes, 'stok.xlsx', 'x')).toBe('stok.xlsx');
  await printPdfA4(bytes, 'Form');
  expect(shared()).toEqual(['stok.xlsx', 'Form']);
});
