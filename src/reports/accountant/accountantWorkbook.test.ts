/*
 * Checks the accountant's workbook as plain rows, before any file is made of them, and the name of
 * that file. Most tests lay a few records over an empty November 2026 and look at the resulting
 * sheets by name. One test instead writes documents and goes through `loadPeriodReportData`, so
 * that loading and summing are checked together.
 */
import { expect, test, vi } from 'vitest';
import { loadPeriodReportData, type PeriodReportData } from '#/data/monthForAccountant';
import { repositoryOf, write } from '#/data/query.test.support';
import { momentAt } from '#/kit/text/calendar';
import { cashMovement } from '#/model/cashMovement';
import { collection } from '#/model/collection';
import { customer } from '#/model/customer';
import { job } from '#/model/job';
import { purchaseInvoice } from '#/model/purchaseInvoice';
import { quote } from '#/model/quote';
import { supplier } from '#/model/supplier';
import { supplierMovement } from '#/model/supplierMovement';
import { user } from '#/model/user';
import type { Fields } from '#/model/writes';
import { accountantWorkbookSheets } from '#/reports/accountant/accountantWorkbookSheets';
import { workbookFileName } from '#/reports/accountant/workbookFileName';
import { buildBusiness } from '#cloud/local/demo/buildBusiness';

// Vitest lifts this call above the imports, so whatever imports `#/data/query` gets the support
// module, the same one that `write` and `repositoryOf` come from.
vi.mock('#/data/query', () => import('#/data/query.test.support'));

const now = momentAt(2026, 12, 2);
/**
 * Imitates a stored timestamp, which is read through `toDate()`. The hour is nine so that the
 * expected rows, which have none, also prove that the sheets drop it.
 */
const on = (day: number) => ({ toDate: () => momentAt(2026, 11, day, 9) });
/**
 * `end` is the first moment after the period, hence 1 December here and 30.11.2026 in the summary.
 */
const nothing: PeriodReportData = {
  start: momentAt(2026, 11),
  end: momentAt(2026, 12),
  collections: [],
  movements: [],
  jobs: [],
  sales: [],
  salesOfJobs: [],
  invoices: [],
  supplierMovements: [],
  suppliers: [],
  missingParts: [],
};
/**
 * The blanks around the name are there to be trimmed in the summary. `isletme` is set because the
 * sales sheet and its sum depend on it.
 */
const business = (fields: Fields) =>
  user.read('patron', { isletme: true, firmaAdi: ' Poyraz Klima ', ...fields }, now);
/**
 * Her name differs from the 'Ece Öz' on the collection below, which shows that the present name
 * wins.
 */
const customers = [customer.read('ece', { ad: 'Ece Öz Kaya' }, now)];

/**
 * Turning the map into an object allows picking sheets by name, but the order of the sheets is
 * then not compared.
 */
const sheetsOf = (month: Partial<PeriodReportData>, profile: Fields = {}) =>
  Object.fromEntries(
    accountantWorkbookSheets({ month: { ...nothing, ...month }, customers, business: business(profile) }),
  );

// The collections come out of day order to show the sorting. The cancelled 999 and the opening
// balance of 5000 must reach neither a sheet nor a sum.
test('a month’s entries by day, with what customers are called now; what was cancelled isn’t there', () => {
  const { Özet: summary, ...sheets } = sheetsOf(
    {
      collections: [
        collection.read('b', { tarih: on(9), tutar: 300, yontem: 'Kart', musteriId: 'gone' }, now),
        collection.read(
          'a',
          { tarih: on(2), tutar: 500, yontem: 'Nakit', musteriId: 'ece', musteriAd: 'Ece Öz' },
          now,
        ),
        collection.read('c', { tarih: on(3), tutar: 999, yontem: 'Nakit', iptal: true }, now),
        collection.read(
          'd',
          { tarih: on(10), tutar: 40, yontem: 'Nakit', musteriAd: 'Can', tedarikciAd: 'Ak' },
          now,
        ),
      ],
      movements: [
        cashMovement.read(
          'k',
          { tarih: on(4), odendi: on(30), tutar: 80, gider: true, kategori: 'Yakıt', aciklama: 'Mazot' },
          now,
        ),
        cashMovement.read('l', { tarih: on(5), tutar: 30, kategori: 'Diğer gelir' }, now),
      ],
      jobs: [
        job.read(
          'j',
          { tarih: on(6), formNo: 57, iscilik: 1000, odenen: 1200, islemler: ['Bakım'], musteriId: 'ece' },
          now,
        ),
        job.read('i', { tarih: on(7), iscilik: 1000, odenen: 400 }, now),
        job.read('old', { tarih: on(7), iscilik: 5000, cari: true, not: 'Açılış bakiyesi' }, now),
      ],
      sales: [
        quote.read(
          's',
          {
            no: 3,
            tarih: on(1),
            sonucTarihi: on(8),
            durum: 'kabul',
            iscilik: 250,
            indirim: 50,
            odenen: 240,
            faturaNo: 'A1',
            faturaKdv: 40,
            faturaTarihi: on(9),
          },
          now,
        ),
      ],
      invoices: [
        purchaseInvoice.read(
          'f',
          {
            tarih: on(11),
            tedarikciAd: 'Ak',
            faturaNo: 'F1',
            kalemler: [
              { ad: 'Vida', miktar: 3, birimFiyat: 13, tutar: 38 },
              { ad: 'Boru', miktar: 2, birimFiyat: 50 },
            ],
            kdvToplam: 28,
            genelToplam: 166,
          },
          now,
        ),
      ],
      suppliers: [supplier.read('ak', { ad: 'Ak Toptan' }, now)],
      supplierMovements: [
        supplierMovement.read(
          'x',
          { tarih: on(12), tur: 'alis', tutar: 166, tedarikciId: 'ak', vade: on(30) },
          now,
        ),
        supplierMovement.read('z', { tarih: on(12), tur: 'alis', tutar: -20, tedarikciId: 'ak' }, now),
        supplierMovement.read('y', { tarih: on(13), tur: 'pos', tutar: 40, tedarikciId: 'gone' }, now),
      ],
    },
    { vergiNo: '0123' },
  );
  // Collections make 500 + 300 + 40 = 840, of which 540 in cash. The sale is 250 - 50 = 200. The
  // invoice's net is 38 + 2 × 50 = 138: the first line keeps its own total of 38 although 3 × 13
  // would be 39. Of the supplier movements only the 40 is a payment. The comparison is exact, so
  // it also proves that the empty tax office and the warning are left out.
  expect(summary).toEqual([
    ['Kalem', 'Tutar (TL)'],
    ['Firma', 'Poyraz Klima'],
    ['Vergi no', '0123'],
    ['Dönem', '01.11.2026 - 30.11.2026'],
    ['Tahsilat toplamı', 840],
    ['  · Nakit', 540],
    ['  · Kart', 300],
    ['Kasa gelirleri', 30],
    ['Kasa giderleri', 80],
    ['Satışlar (kabul edilen teklifler)', 200],
    ['Biten işler', 2000],
    ['Alış faturaları (KDV hariç)', 138],
    ['Alış faturaları KDV', 28],
    ['Alış faturaları (genel toplam)', 166],
    ['Toptancıya ödeme', 40],
  ]);
  // Header rows are cut off before comparing. The sale stands under the 8th, when it was accepted,
  // not the 1st. The first job was paid 1200 for 1000 and leaves 0, not -200; the second leaves
  // 600. A customer or supplier who can't be found and has no name on the record becomes '-', and
  // a negative purchase is called a return.
  expect(Object.fromEntries(Object.entries(sheets).map(([name, [, ...rows]]) => [name, rows]))).toEqual({
    Tahsilatlar: [
      [momentAt(2026, 11, 2), 'Ece Öz Kaya', 500, 'Nakit', ''],
      [momentAt(2026, 11, 9), '-', 300, 'Kart', ''],
      [momentAt(2026, 11, 10), 'Can', 40, 'Nakit', 'Ak'],
    ],
    Kasa: [
      [momentAt(2026, 11, 4), 'Gider', 'Yakıt', 'Mazot · 30.11.2026 günü yazıldı', 80],
      [momentAt(2026, 11, 5), 'Gelir', 'Diğer gelir', '', 30],
    ],
    Satışlar: [[momentAt(2026, 11, 8), 'T-0003', '-', '', 200, 40, 240, '', 'A1', momentAt(2026, 11, 9)]],
    İşler: [
      [momentAt(2026, 11, 6), '57', 'Ece Öz Kaya', 'Bakım', 1000, 1200, 0],
      [momentAt(2026, 11, 7), '', '-', 'Servis', 1000, 400, 600],
    ],
    'Alış faturaları': [[momentAt(2026, 11, 11), 'Ak', 'F1', 138, 28, 166]],
    'Toptancı carisi': [
      [momentAt(2026, 11, 12), 'Ak Toptan', 'Alış', 166, '', momentAt(2026, 11, 30)],
      [momentAt(2026, 11, 12), 'Ak Toptan', 'İade', -20, '', ''],
      [momentAt(2026, 11, 13), '-', 'Müşteri kartı (toptancı POS)', 40, '', ''],
    ],
  });
});

// From sales come 1000 for 'sold', 800 for 'reduced' (the job is smaller than its sale), 4600 for
// 'withMore' (the sale is smaller than its job) and nothing for the refused offer or the job
// without a visit: 6400 of 11300.
test('what stands in two sums is named below the second', () => {
  const { Özet: summary } = sheetsOf({
    movements: [
      cashMovement.read('n', { tarih: on(4), tutar: 700, kaynak: 'nakitTeslimi' }, now),
      cashMovement.read('m', { tarih: on(5), tutar: 50 }, now),
    ],
    jobs: [
      ['sold', 1000],
      ['reduced', 800],
      ['withMore', 7500],
      ['refused', 1000],
      [null, 1000],
    ].map(([randevuId, iscilik]) => job.read('j', { tarih: on(6), iscilik, randevuId }, now)),
    salesOfJobs: [
      quote.read('s', { durum: 'kabul', randevuId: 'sold', iscilik: 1000 }, now),
      quote.read('l', { durum: 'kabul', randevuId: 'reduced', iscilik: 1000 }, now),
      quote.read('m', { durum: 'kabul', randevuId: 'withMore', iscilik: 4600 }, now),
      quote.read('r', { durum: 'iptal', randevuId: 'refused', iscilik: 1000 }, now),
    ],
    supplierMovements: [
      supplierMovement.read('b', { tarih: on(12), tur: 'alis', tutar: 900 }, now),
      supplierMovement.read('p', { tarih: on(12), tur: 'odeme', tutar: 600 }, now),
      supplierMovement.read('c', { tarih: on(13), tur: 'pos', tutar: 40 }, now),
    ],
  });
  const rows = summary!.map((row) => row.join(' '));
  // Only the presence of these rows is checked, neither their order nor what else the summary
  // holds.
  expect(rows).toEqual(
    expect.arrayContaining([
      'Kasa gelirleri 750',
      '  · Nakit teslimi (tahsilatta sayıldı) 700',
      'Biten işler 11300',
      '  · Satıştan gelen (satışlarda sayıldı) 6400',
      'Toptancıya ödeme 640',
      '  · Kasadan ödenen (kasa giderlerinde sayıldı) 600',
    ]),
  );
});

test('without a team the money is on the job: the offer from which it came stands nowhere', async () => {
  // Offer and job share the visit 'r' but differ in amount, so a stray 18000 in the sheets could
  // only come from the offer.
  const offer = { durum: 'kabul', sonucTarihi: momentAt(2026, 11, 3), randevuId: 'r', iscilik: 18_000 };
  const work = { tarih: momentAt(2026, 11, 6), randevuId: 'r', iscilik: 16_000, odenen: 16_000 };
  write(buildBusiness({ owner: 'emre', documents: { 'teklifler/t': offer, 'isler/j': work } }).writes);
  const repository = repositoryOf('emre');
  const month = await loadPeriodReportData(repository, nothing.start, nothing.end);
  const sheets = accountantWorkbookSheets({ month, customers, business: repository.business });
  // Without this, a failed read could also explain why the offer is absent below.
  expect(month.missingParts).toEqual([]);
  expect(sheets.get('Özet')).toContainEqual(['Biten işler', 16_000]);
  // The whole workbook is searched as text, regardless of case, so neither a sales sheet, a sales
  // sum nor the 'Satıştan gelen' row may appear.
  expect(JSON.stringify([...sheets])).not.toMatch(/satış|18000/i);
});

// Sheets of parts that couldn't be read still exist with their header row, so the warning in the
// summary is what tells an unread part from an empty one.
test('the file says what is missing in it', () => {
  const { Özet: summary, ...lists } = sheetsOf({ missingParts: ['Kasa', 'İşler'] });
  expect(summary).toContainEqual(['Uyarı', 'Eksik döküm: Kasa, İşler okunamadı']);
  expect(Object.values(lists).every((rows) => rows.length === 1)).toBe(true);
});

// A run of signs and blanks such as ' & ' gives one hyphen, the one left by the final dot is
// dropped, and Turkish letters stay. A name without any letter or digit falls back to 'ortafel'.
test.each([
  ['Şişli Klima & Isı Ltd.', 'Şişli-Klima-Isı-Ltd-musavir-2026-11.xlsx'],
  ['***', 'ortafel-musavir-2026-11.xlsx'],
])('the file of %s is %s', (firmaAdi, name) => {
  expect(workbookFileName(business({ firmaAdi }), nothing.start)).toBe(name);
});
