import { expect, test } from 'vitest';
import { writePdf } from '#/kit/pdf/writePdf';
import { readPages } from '#e2e/documents/readPages';

test('emoji, for which the typeface has no letters, are left out wherever they stand', async () => {
  const pdf = await writePdf({
    title: 'Form',
    author: 'Yıldız Teknik',
    sections: [
      {
        margins: [40, 40, 40, 40],
        header: { content: () => ({ text: ['❤️ Yıldız Teknik', { text: ' 🔧🔥 Servis' }] }) },
        body: [
          'Ahmet 👨‍🔧 Usta 👍🏽',
          { table: { body: [['🇹🇷 Kombi® 24 kW', '3️⃣. kat']] } },
          'Klima™ © 2026, 1 # 2 * 3',
        ],
      },
    ],
  });
  expect(await readPages(pdf)).toEqual([
    ['Yıldız Teknik Servis', 'Ahmet Usta', 'Kombi® 24 kW | 3. kat', 'Klima™ © 2026, 1 # 2 * 3'],
  ]);
});
