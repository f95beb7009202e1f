import type { TextRow } from '#/kit/xlsx/readXlsxRows';

const example = [
  'Küresel vana 1/2"',
  'VN-0012',
  '8690000000012',
  'ECA',
  '',
  'Tesisat',
  'adet',
  '25',
  '180',
  '320',
  '20',
  '5',
];

export const stockTemplate = {
  sheetName: 'Stok',
  rows: [
    [
      'Ürün adı',
      'Stok kodu',
      'Barkod',
      'Marka',
      'Model',
      'Kategori',
      'Birim',
      'Miktar',
      'Alış fiyatı',
      'Satış fiyatı',
      'KDV',
      'Uyarı sınırı',
    ],
    example,
  ],
  widths: [30, 14, 16, 14, 14, 16, 10, 10, 12, 12, 8, 12],
  // Codes and bar codes keep their leading zeros.
  textColumns: new Set([1, 2]),
};

/** Whoever filled in the template below its example never had those goods. Columns of his own may follow, empty here. */
export const isTemplateExample = (cells: TextRow) => cells.join('\t').trimEnd() === example.join('\t');
