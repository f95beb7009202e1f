import { expect, test } from 'vitest';
import { readUserProfile } from '#/model/user';
import { buildPriceListPdf } from '#/quotes/prices/buildPriceListPdf';
import {
  priceEntries,
  priceListChanges,
  priceRowOf,
  priceRowProblems,
  priceSuggestions,
} from '#/quotes/prices/priceRows';
import { readPages } from '#e2e/documents/readPages';

const row = (ad: string, fiyat: string, birim = 'iş') => ({ ...priceRowOf({}, ad), ad, fiyat, birim });

test('a row with a unit alone is left out; one with half of the rest is asked for the other half', () => {
  expect(priceEntries([row(' ', '0', 'saat'), row(' Keşif ', '1.500', ' ')])).toEqual([
    { ad: 'Keşif', birim: 'iş', fiyat: 1500 },
  ]);
  expect(priceRowProblems(row('', '', 'saat'))).toEqual({});
  expect(priceRowProblems(row('Keşif', '0'))).toEqual({ fiyat: 'Fiyatı yaz' });
  expect(priceRowProblems(row('', '500'))).toEqual({ ad: 'Hizmeti yaz' });
  expect(priceSuggestions([row('Keşif ücreti ', '')]).map(({ ad }) => ad)).not.toContain('Keşif ücreti');
});

test('the list is valid from the day on which its prices changed, not from the last save', () => {
  const now = new Date('2026-12-30T22:30:00Z');
  const midnight = new Date('2026-12-30T21:00:00Z');
  const entry = { ad: 'Keşif', birim: 'iş', fiyat: 1500 };
  const stored = { fiyatYururluk: new Date('2026-05-01T00:00:00Z') };
  const same = { entries: [entry], saved: [entry], withStock: false, savedWithStock: false };
  expect(priceListChanges(same, stored, now)).toBeNull();
  // Only what was changed: a colleague may have entered other prices meanwhile.
  expect(priceListChanges({ ...same, withStock: true }, stored, now)).toEqual({ fiyatListesiStok: true });
  const never = { ...stored, fiyatYururluk: null };
  expect(priceListChanges({ ...same, withStock: true }, never, now)?.fiyatYururluk).toEqual(midnight);
  const dearer = { ...same, entries: [{ ...entry, fiyat: 1600 }] };
  expect(priceListChanges(dearer, stored, now)).toEqual({
    hizmetFiyatlari: dearer.entries,
    fiyatYururluk: midnight,
  });
});

test('the sheet for the wall stays on one page while it can, and every page leads to the list of today', async () => {
  const link = 'https://ortafel.example/f/abcdefghijklmnopqrstuvwx';
  const business = readUserProfile('b', { firmaAdi: 'Poyraz Klima', firmaTel: '05321234567' });
  const print = async (rows: number) => {
    const entries = Array.from({ length: rows }, (_, at) => ({
      ad: `İş ${at + 1}`,
      birim: 'iş',
      fiyat: 1500,
    }));
    const list = { link, business, entries: [...entries, { ad: 'Ücretsiz', birim: 'iş', fiyat: 0 }] };
    return readPages(await buildPriceListPdf({ ...list, validFrom: new Date('2026-12-29T21:00:00Z') }));
  };
  const [empty = []] = await print(0);
  expect(empty).toContain('Hizmet fiyatları için QR kodu okutun.');
  for (const rows of [1, 13, 18]) expect(await print(rows)).toHaveLength(1);

  const pages = await print(40);
  expect(pages[0]).toContain('Fiyatlara tüm vergiler dahildir. Yürürlük: 30.12.2026');
  expect(pages[0]).toContain('İş 1 | iş | 1.500 TL');
  expect(pages[1]!.slice(0, 2)).toEqual(['Poyraz Klima · Hizmet fiyat listesi', 'Hizmet | Birim | Fiyat']);
  for (const page of pages) expect(page).toContain(link);
  expect(pages.flat().join('\n')).not.toContain('Ücretsiz');
});
