/*
 * Builds real contract PDFs from sample records and reads the printed lines back page by page, so
 * the tests see what a reader of the paper would. One quote and one business serve all tests; each
 * test varies only the fields of the signature record. The wording of the letter and of the notice
 * is checked directly, without a PDF.
 */
import { expect, test } from 'vitest';
import { quote } from '#/model/quote';
import { quoteSignature } from '#/model/quoteSignature';
import { now, stored } from '#/model/samples.test.support';
import { user } from '#/model/user';
import type { Fields } from '#/model/writes';
import { buildSalesContractPdf } from '#/quotes/salesContract/buildSalesContractPdf';
import { buildContractMailText, linkSignedNotice } from '#/quotes/salesContract/contractTexts';
import { readPages } from '#e2e/documents/readPages';

/**
 * The business says "haric" while the quote below says "dahil", so the printed VAT note shows
 * which of them wins.
 */
const business = user.read('u', { firmaAdi: 'Poyraz Klima', fiyatKdv: 'haric' }, now);
const sale = quote.read(
  'q',
  {
    no: 42,
    musteriAd: 'ece öz',
    malzemeler: [{ ad: 'Bakır boru', miktar: 0.5, birim: 'kg', birimFiyat: 80 }],
    iscilik: 4000,
    indirim: 500,
    not: '3 taksit: Ocak, Şubat, Mart',
    // Since then the firm has chosen otherwise.
    fiyatKdv: 'dahil',
  },
  now,
);
/**
 * The parting line holds a blank and a tab and must still separate paragraphs, whereas the single
 * line break inside the second one must survive. The given fields come last and can replace the
 * text or the date.
 */
const signed = (fields: Fields) =>
  quoteSignature.read(
    { metin: 'Birinci madde.\n \t\nİkinci\nmadde.', tarih: stored('2026-03-05T14:07:00+03:00'), ...fields },
    now,
    {},
  );
const printed = async (fields: Fields) =>
  readPages(
    await buildSalesContractPdf({ quote: sale, record: signed(fields), business, customerIsCompany: false }),
  );

test('the paper holds the signed text, what was sold, and who has signed when', async () => {
  // The customer's image can't be decoded and the seller's is absent; names and captions must be
  // printed all the same.
  const pages = await printed({ satisciAd: 'Burak Tan', kaynak: 'link', musteriImza: 'damaged' });
  expect(pages).toHaveLength(1);
  // Half a kilo is printed as 500 gr but priced per kilo: 0.5 × 80 = 40, and 40 + 4000 - 500 =
  // 3540.
  expect(pages[0]).toEqual(
    expect.arrayContaining([
      'Müşteri: Ece ÖZ',
      'Birinci madde.',
      'İkinci',
      'Bakır boru | 500 gr | 80 TL/kg | 40 TL',
      'İşçilik | 4.000 TL',
      'İndirim | -500 TL',
      'Toplam: 3.540 TL',
      'Fiyatlara KDV dahildir.',
      '3 taksit: Ocak, Şubat, Mart',
      'Ece ÖZ | Burak Tan',
      'Bağlantıdan imzalandı · 05.03.2026 14:07 | İmza bekleniyor',
    ]),
  );

  // Without the link as its source the customer's date stands without a time, and the seller's box
  // shows its own later date instead of the waiting text.
  const [both] = await printed({ satisciImza: 'iVBO', satisciTarih: stored('2026-03-08T09:00:00Z') });
  expect(both).toContain('05.03.2026 | 08.03.2026');
});

test('a long contract names its parties on every page', async () => {
  // Forty short paragraphs are enough to spill onto a second page. Each ends in a full stop, so
  // none is taken for a heading and they may part freely.
  const pages = await printed({ metin: 'Madde.\n\n'.repeat(40), musteriAd: 'Ece Öz' });
  // The first line of page two is the running header and the last one the footer; the letterhead
  // belongs to page one.
  expect(pages[1]?.[0]).toBe('Poyraz Klima · Satış sözleşmesi T-0042 | Ece ÖZ');
  expect(pages[1]?.at(-1)).toBe('Poyraz Klima · Teklif T-0042 | Sayfa 2/2');
});

test('letter and notice tell the day on which the customer signed', () => {
  const { tarih } = signed({});
  expect(buildContractMailText({ quote: sale, business, isCompany: false }, tarih)).toBe(
    'Sayın Ece ÖZ,\nT-0042 numaralı teklifimize ait, 5 Mart 2026 tarihli imzalı satış sözleşmeniz ektedir.\n\nSaygılarımızla,\nPoyraz Klima',
  );
  // The blanks around the name must be gone inside the brackets.
  expect(linkSignedNotice(signed({ musteriAd: ' Ece ' }))).toMatch(
    /^Müşteri \(Ece\) sözleşmeyi bağlantıdan imzaladı · 05\.03\.2026 14:07\. Firma adına/,
  );
  expect(linkSignedNotice(signed({ musteriAd: ' ' }))).toMatch(/^Müşteri sözleşmeyi/);
});

test('the heading of a clause stays with its text', async () => {
  // With one line break, heading and text form a single paragraph; with two they are separate
  // paragraphs that only the grouping into clauses keeps together.
  for (const parting of ['\n', '\n\n']) {
    const clauses = Array.from(
      { length: 60 },
      (_, index) => `${index + 1}. Madde${parting}Garanti iki yıldır.`,
    );
    const pages = await printed({ metin: clauses.join('\n\n') });
    // Collects the line printed after each heading. A heading left at the foot of a page would be
    // followed by the footer instead, which would add a second value to the set.
    const followers = pages.flatMap((lines) =>
      lines.flatMap((line, index) => (line.endsWith('Madde') ? [lines[index + 1]] : [])),
    );
    expect(new Set(followers)).toEqual(new Set(['Garanti iki yıldır.']));
  }
});
