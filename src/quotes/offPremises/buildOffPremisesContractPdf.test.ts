import { expect, test } from 'vitest';
import { quote } from '#/model/quote';
import { user } from '#/model/user';
import { buildOffPremisesContractPdf } from '#/quotes/offPremises/buildOffPremisesContractPdf';
import { readPages } from '#e2e/documents/readPages';

const now = new Date('2026-12-28T09:00:00Z');
const sale = quote.read(
  'q',
  { no: 7, musteriAd: 'ece öz', malzemeler: [{ ad: 'Kombi', miktar: 1, birimFiyat: 42000 }], indirim: 2000 },
  now,
);

test('contract and form name seller, goods and price', async () => {
  const business = user.read(
    'u',
    {
      firmaAdi: 'Poyraz Klima',
      firmaTel: '5321234567',
      fiyatKdv: 'haric',
      iban: 'TR120006200000000012345678',
    },
    now,
  );
  const pages = await readPages(await buildOffPremisesContractPdf({ quote: sale, business }));
  expect(pages.flat()).toEqual(
    expect.arrayContaining([
      'Kombi | 1 adet | 42.000 TL',
      'İndirim | -2.000 TL',
      'Toplam fiyat (KDV hariç) | 40.000 TL',
      'Fiyatlara KDV dahil değildir; KDV ayrıca eklenir.',
    ]),
  );
  expect(pages.flat().join(' ')).toContain('Havale için IBAN: TR12 0006 2000 0000 0012 3456 78');
  expect(pages.at(-1)).toContain('Kısa mesaj telefonu: 0532 123 45 67');
});

test('what nobody has entered is left to be written by hand, in contract and form', async () => {
  const business = user.read('u', { kullaniciAdi: 'ece' }, now);
  const pages = await readPages(await buildOffPremisesContractPdf({ quote: sale, business }));
  const dots = '.............................';
  expect(pages[0]).toEqual(
    expect.arrayContaining([`E-posta | ${dots}`, 'Adı soyadı | Ece ÖZ', `Telefon | ${dots}`]),
  );
  expect(pages[0]).toContain('Toplam fiyat (tüm vergiler dahil) | 40.000 TL');
  const form = pages.at(-1)!;
  expect(form[0]).toBe('ÖRNEK CAYMA FORMU');
  expect(form).toEqual(
    expect.arrayContaining([`Adres: ${dots}`, `Kısa mesaj telefonu: ${dots}`, `E-posta: ${dots}`]),
  );
});
