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
          'Dahil:\n✅ Montaj\n✅ Gaz',
        ],
      },
    ],
  });
  expect(await readPages(pdf)).toEqual([
    [
      'Yıldız Teknik Servis',
      'Ahmet Usta',
      'Kombi® 24 kW | 3. kat',
      'Klima™ © 2026, 1 # 2 * 3',
      ...['Dahil:', 'Montaj', 'Gaz'],
    ],
  ]);
});

test('the marks of lists that were written in Word are those that the typeface has', async () => {
  const marks = ['\uF0B7', '\uF0A7', '✓', '●', '■', '○', '▪', '➤'];
  const body = [marks.map((mark) => `${mark} Montaj`).join('\n')];
  const pdf = await writePdf({ title: '', author: '', sections: [{ margins: [40, 40, 40, 40], body }] });
  expect(await readPages(pdf)).toEqual([marks.map(() => '• Montaj')]);
});
