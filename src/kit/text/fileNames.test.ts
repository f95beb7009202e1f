import { expect, test } from 'vitest';
import { fileSlug } from '#/kit/text/fileNames';

test('a file is named in plain letters, however its name was typed', () => {
  const slugs = ['Şişe Çözücü', ' KIRMIZI  İp (5 m) ', 'S\u0327is\u0327e', '—/—'].map((name) =>
    fileSlug(name, 'stok'),
  );
  expect(slugs).toEqual(['sise-cozucu', 'kirmizi-ip-5-m', 'sise', 'stok']);
  expect(fileSlug('Ağaç '.repeat(20), 'stok')).toBe(Array(16).fill('agac').join('-'));
});
