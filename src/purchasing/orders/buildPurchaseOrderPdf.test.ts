/*
 * Builds real order PDFs and reads them back as text, so the tests check what stands on the paper
 * and not the layout passed to the writer. A shared helper fills in a plain order, lets each test
 * override fields and chooses whether the sender sees costs. Cells of a table row are compared as
 * one line, joined by " | ".
 */
import { expect, test } from 'vitest';
import { momentAt } from '#/kit/text/calendar';
import { purchase } from '#/model/purchase';
import { user } from '#/model/user';
import { buildPurchaseOrderPdf } from '#/purchasing/orders/buildPurchaseOrderPdf';
import { readPages } from '#e2e/documents/readPages';

/**
 * The orders below carry no date of their own, so this moment is the one printed as "Tarih:
 * 05.03.2026".
 */
const now = momentAt(2026, 3, 5, 10);
const business = user.read('u', { firmaAdi: 'Poyraz Klima' }, now);
/**
 * Bakır boru comes to 2.5 × 10 = 25, Gaz to 0.333 × 10 = 3.33, printed as 3, and Vida has no price
 * and gets dashes. 25 + 3 is the tutar of 28 below.
 */
const kalemler = [
  { ad: 'Bakır boru', kod: 'B1', tedarikciKodu: 'X-9', birim: 'metre', miktar: 2.5, birimFiyat: 10 },
  { ad: 'Gaz', birim: 'kg', miktar: 0.333, birimFiyat: 10 },
  { ad: 'Vida', miktar: 100 },
];
const printed = async (fields: object, seesCosts = true) => {
  const order = {
    siparisNo: 'SP-0004',
    tedarikciAd: 'Demir Toptan',
    siparisVerenAd: 'Hülya',
    tutar: 28,
    kalemler,
  };
  return readPages(
    await buildPurchaseOrderPdf({
      purchase: purchase.read('p', { ...order, ...fields }, now),
      business,
      seesCosts,
    }),
  );
};

test('the wholesaler reads what to send, under whose number and for when', async () => {
  const [lines] = await printed({ beklenenTarih: { toDate: () => momentAt(2026, 3, 9) } });
  expect(lines).toEqual(
    expect.arrayContaining([
      'No: SP-0004',
      'Tarih: 05.03.2026',
      'İstenen teslim: 09.03.2026',
      'Demir Toptan',
      '1 | Bakır boru (B1) | X-9 | 2,5 metre | 10 TL | 25 TL',
      '2 | Gaz | - | 333 gr | 10 TL | 3 TL',
      '3 | Vida | - | 100 adet | - | -',
      'Toplam (KDV hariç): 28 TL',
      'Siparişi veren: Hülya',
    ]),
  );
});

test('who may not see what things cost sends an order without prices', async () => {
  const text = (await printed({}, false)).flat().join('\n');
  expect(text).toContain('1 | Bakır boru (B1) | X-9 | 2,5 metre\n');
  expect(text).not.toMatch(/Toplam|Tutar|Birim fiyat|İstenen teslim|TL/);
});

test('a long order names itself on every page', async () => {
  // Enough lines to run over onto a second page, where the running header replaces the letterhead.
  const many = Array.from({ length: 60 }, (_, index) => ({ ad: `Kalem ${index + 1}`, miktar: 1 }));
  const pages = await printed({ kalemler: many });
  expect(pages[0]!.join()).toContain('SİPARİŞ FORMU');
  expect(pages[1]![0]).toBe('Poyraz Klima · Sipariş SP-0004 | Demir Toptan');
  expect(pages[1]!.join()).not.toContain('SİPARİŞ FORMU');
  expect(pages[1]!.at(-1)).toBe(`Siparişi veren: Hülya | Sayfa 2/${pages.length}`);
});
