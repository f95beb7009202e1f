/*
 * Checks the stock reports through their rows, sheets and notes, with records made by the models'
 * own readers. Small helpers fill in defaults so that each test states just the fields that matter
 * to it. Rows are joined into one text, so an expected line also fixes the order of its parts and
 * the absence of an optional one. The last test adds the timing between cards and movements.
 */
import { BehaviorSubject } from 'rxjs';
import { expect, test } from 'vitest';
import { job } from '#/model/job';
import { jobCostEntry } from '#/model/jobCostEntry';
import { quote } from '#/model/quote';
import { type StockCardRecord, stockCard } from '#/model/stockCard';
import { stockCustodyFromMap } from '#/model/stockCustody';
import { stockMovement } from '#/model/stockMovement';
import { user } from '#/model/user';
import type { Fields } from '#/model/writes';
import { buildAbcReport } from '#/stock/report/abcReport';
import { buildDeadStockReport } from '#/stock/report/deadStockReport';
import { buildInventoryReport } from '#/stock/report/inventoryReport';
import { buildJobProfitReport, buildOwnJobProfitReport } from '#/stock/report/jobProfitReport';
import type { ReportRow } from '#/stock/report/stockReport';
import { buildStockStatusReport } from '#/stock/report/stockStatusReport';
import { buildTechnicianConsumptionReport } from '#/stock/report/technicianConsumptionReport';
import { buildWasteAndCountReport } from '#/stock/report/wasteAndCountReport';
import { withCardsOfThen } from '#/stock/report/withCardsOfThen';

/**
 * Months count from 0, so 11 is December. The hour is that of a clock three hours ahead of UTC: 12
 * becomes 09:00 UTC.
 */
const day = (date: number, hour = 12) => new Date(Date.UTC(2026, 11, date, hour - 3));
/**
 * The id doubles as the name, so expected rows can be read by id. One piece is in stock unless a
 * test says otherwise.
 */
const card = (id: string, fields = {}) => stockCard.read(id, { ad: id, miktar: 1, ...fields }, day(1));
/**
 * Just the toDate method, which is enough for the readers to get a date.
 */
const at = (date: Date) => ({ toDate: () => date });
/**
 * The movements share one id, so no test here may depend on telling them apart by it. Without a
 * date of their own they fall on 5 December.
 */
const movement = (fields: object) => stockMovement.read('m', { tarih: at(day(5)), ...fields }, day(1));
/** Amounts have a blank that doesn't break. */
const texts = (rows: ReportRow[]) =>
  rows.map((row) => Object.values(row).join(' | ').replaceAll('\u00a0', ' '));

test('the stock is worth what it cost, in the depot and in the vehicles', () => {
  // Şalter has an average cost below one lira, and its purchase price of 120 is expected in its
  // place. Its negative reservation must come out as 0.
  const cards = [
    card('Şalter', { ortalamaMaliyet: 0.5, alisFiyati: 120, miktar: 2, rezerve: -2 }),
    card('Çivi', { birim: 'kg', miktar: 2.5, ortalamaMaliyet: 3, alisFiyati: 50, rezerve: 1 }),
    card('Sifon', { miktar: 0 }),
  ];
  // Bant names no card, so its 9 pieces must not turn up in any row.
  const kalemler = {
    s_1: { stokId: 'Şalter', ad: 'Şalter', miktar: 1 },
    a_bant: { ad: 'Bant', miktar: 9 },
  };
  // Both vehicles carry the same load, which makes 2 Şalter on the road.
  const custody = ['ali', 'can'].map((id) => stockCustodyFromMap(id, { kalemler }, day(1)));
  const report = buildStockStatusReport(cards, custody, true);
  // The Turkish order is Ç, S, Ş. Şalter is 2 in the depot and 2 in vehicles, 4 × 120 = 480; Çivi
  // is 2.5 × 3 = 7.5, rounded to 8.
  expect(texts(report.rows)).toEqual([
    'Çivi | Depo 2,5 kg · ayrılan 1 kg | 8 ₺ | 2,5 kg',
    'Sifon | Depo 0 adet | 0 ₺ | 0 adet',
    'Şalter | Depo 2 adet · araçlarda 2 adet | 480 ₺ | 4 adet',
  ]);
  expect(report.summary).toContain('488');
  // For Çivi, 2.5 in the depot less 1 reserved leaves 1.5 available. The total of 488 adds the
  // rounded values 8, 0 and 480.
  expect(report.sheet.slice(1)).toEqual([
    ['Çivi', '', 'kg', 2.5, 1, 1.5, 0, 2.5, 3, 8],
    ['Sifon', '', 'adet', 0, 0, 0, 0, 0, 0, 0],
    ['Şalter', '', 'adet', 2, 0, 2, 2, 4, 120, 480],
    ['Toplam', '', '', '', '', '', '', '', '', 488],
  ]);
  // The hint about vehicles needs both a team and an empty custody list; each of the other two
  // cases lacks one of them.
  const noteWithoutVehicles = (isTeam: boolean) => buildStockStatusReport([], [], isTeam).note;
  expect([report.note, noteWithoutVehicles(false), noteWithoutVehicles(true)]).toEqual([
    '',
    '',
    expect.stringContaining('araçları görmüyordur'),
  ]);
});

test('who used what of his vehicle', () => {
  const used = { konum: 'arac', tur: 'sarf', ustaAd: 'Ali', miktar: -1, ad: 'Vana' };
  // The last two movements are large on purpose: one is of the depot, the other of another kind,
  // and either would show at once in the amounts.
  const report = buildTechnicianConsumptionReport([
    movement({ ...used, ustaAd: '', tutar: -10 }),
    movement({ ...used, stokId: 'v', tutar: -30 }),
    movement({ ...used, miktar: -0.5, tutar: -5 }),
    movement({ ...used, ustaAd: '', aracAd: 'Transit', tutar: -5 }),
    movement({ ...used, miktar: 0.25, tutar: 2 }),
    movement({ ...used, konum: 'depo', tutar: -500 }),
    movement({ ...used, tur: 'iade', tutar: -500 }),
  ]);
  // Ali used 1 + 0.5 - 0.25 = 1.25 for 30 + 5 - 2 = 33. His two kinds are one known by its id and
  // one by its name. A movement without a technician goes to the vehicle's name, and without that
  // to "Usta".
  expect(report.sheet.slice(1)).toEqual([
    ['Ali', 2, 1.25, 33],
    ['Usta', 1, 1, 10],
    ['Transit', 1, 1, 5],
  ]);
});

test('a job earns what its quote brought over its material; without a quote only the cost is known', () => {
  const cost = (fields: object) => jobCostEntry.read('i', { toplam: 300, ...fields }, day(1));
  const sale = quote.read('t1', { iscilik: 1000, indirim: 100 }, day(1));
  // The second and third entries belong to the same quote. The one with a job id must drop out, or
  // its 250 would count as a second cost against the same sale. The first points to a quote that
  // isn't passed in.
  const costs = [
    cost({ isId: 'i1', musteriAd: '', teklifId: 'gone', maliyetsiz: 1 }),
    cost({ musteriAd: 'Ece', ustaAd: 'Ali', teklifId: 't1', guncelleme: at(day(7)) }),
    cost({ isId: 'i2', musteriAd: 'Ece', teklifId: 't1', toplam: 250 }),
  ];
  const business = user.read('u', { isletme: true, fiyatKdv: 'haric' }, day(1));
  const report = buildJobProfitReport(costs, [sale], business);
  // The sale is 1000 - 100 = 900, and 900 - 300 leaves 600. The entry without a date comes last,
  // and shows its cost where the profit would stand.
  expect(texts(report.rows)).toEqual([
    'Ece | Ali · 7 Aralık · malzeme 300 ₺ · satış 900 ₺ | Kâr 600 ₺',
    'İş | malzeme 300 ₺ · 1 kalemin alış fiyatı yok | 300 ₺',
  ]);
  expect(report.sheet.slice(1)).toEqual([
    ['Ece', 'Ali', '07.12.2026', 900, 300, 600],
    ['', '', '', '', 300, ''],
  ]);
  // That row shows no profit, and all others are exact.
  expect(report.note).toMatch(/^Malzeme maliyeti usta/);

  // Sold before the firm's prices were "KDV hariç".
  const older = buildJobProfitReport(costs, [{ ...sale, fiyatKdv: 'dahil' }], business);
  // The quote's price now holds VAT, so the cost is raised to match before it is subtracted: 300 ×
  // 1.2 = 360, and 900 - 360 = 540.
  expect(texts(older.rows)[0]).toMatch(/malzeme \(KDV dahil\) 360 ₺ · satış 900 ₺ \| Kâr 540 ₺$/);
});

test('who works alone earns what his jobs brought over their material', () => {
  // Conta has no cost and counts as the one unpriced item. The discount has none either, but with
  // its negative price it isn't among the goods.
  const malzemeler = [
    { ad: 'Vana', miktar: 2, birimFiyat: 100, birimMaliyet: 60 },
    { ad: 'Conta', miktar: 1, birimFiyat: 50 },
    { ad: 'İndirim', miktar: 1, birimFiyat: -50 },
  ];
  // The cancelled job and the one with cari have labour of 500 as well, so it is their flags that
  // keep them out.
  const jobs = [{ malzemeler }, { iptal: true }, { cari: true }].map((fields) =>
    job.read('i', { musteriId: 'm', iscilik: 500, tarih: at(day(7)), ...fields }, day(1)),
  );
  const reportOf = (profile: Fields) =>
    buildOwnJobProfitReport(jobs, () => 'Ece', user.read('u', profile, day(1)));
  // Sale: 500 + 2 × 100 + 50 - 50 = 700. Material: 2 × 60 = 120, which leaves 580.
  expect(texts(reportOf({}).rows)).toEqual([
    'Ece | 7 Aralık · malzeme 120 ₺ · satış 700 ₺ · 1 kalemin alış fiyatı yok | Kâr 580 ₺',
  ]);
  // With prices that exclude VAT, the cost loses it too: 120 / 1.2 = 100. The note opens with the
  // unpriced item because here the sale is known and the profit could be too high.
  const { rows, note } = reportOf({ fiyatKdv: 'haric' });
  expect(texts(rows)).toEqual([
    'Ece | 7 Aralık · malzeme (KDV hariç) 100 ₺ · satış 700 ₺ · 1 kalemin alış fiyatı yok | Kâr 600 ₺',
  ]);
  expect(note).toMatch(/^1 kalemin .* Malzeme maliyeti \(KDV hariç\) işe yazdığın/);
});

test('corrections show which way they went', () => {
  const report = buildWasteAndCountReport([
    movement({ tur: 'sayim', ad: 'Vana', birim: 'adet', miktar: 2, tutar: 40, aciklama: 'Diğer' }),
    movement({ tur: 'duzeltme', birim: 'kg', miktar: -1.5 }),
    movement({ tur: 'sarf', miktar: -1 }),
  ]);
  // The consumption is left out. A movement without a name gets a general title, and one without
  // an amount ends after its quantity.
  expect(texts(report.rows)).toEqual([
    'Vana | 5 Aralık · Ana depo · Sayım farkı · Diğer | +2 adet | 40 ₺',
    'Stok kartı | 5 Aralık · Ana depo · Düzeltme | −1,5 kg',
  ]);
});

test('goods that were sold, used or handed out are no dead stock', () => {
  const cards = ['sold', 'given', 'counted', 'dear'].map((id) =>
    card(id, { alisFiyati: id === 'dear' ? 9 : 1 }),
  );
  const out = (stokId: string, tur: string) => movement({ stokId, tur, miktar: -1 });
  // All three went out by one piece; the kind alone decides. The count difference doesn't save its
  // product from the list.
  const movements = [out('sold', 'satis'), out('given', 'zimmet'), out('counted', 'sayim')];
  const report = buildDeadStockReport([...cards, card('none', { miktar: 0 })], movements, 30);
  // The value sorts them: 9 for the dear one before 1 for the counted one. The card with nothing
  // left is absent.
  expect(report.rows.map((row) => row.title)).toEqual(['dear', 'counted']);
});

// The second case sits right on the limits: 80 before the third product is no longer A, and 95
// before the fourth is no longer B. The last shows that a product with the whole consumption is
// still an A.
test.each([
  [[70, 20, 10], 'AAB'],
  [[50, 30, 15, 5], 'AABC'],
  [[100], 'A'],
])('of consumptions %j the classes are %s', (amounts, classes) => {
  const cards = amounts.map((_, index) => card(String(index)));
  const movements = amounts.map((tutar, index) =>
    movement({ stokId: String(index), tur: 'sarf', miktar: -1, tutar: -tutar }),
  );
  const report = buildAbcReport(cards, movements);
  expect(report.sheet.slice(1).map(([letter]) => letter)).toEqual([...classes]);
  // The amounts of each case add up to 100, so the share in percent equals the amount itself.
  expect(report.sheet[1]!.at(-1)).toBe(amounts[0]);
});

test('what archived products used counts for the whole, without a row; services don’t count', () => {
  const used = (stokId: string) => movement({ stokId, tur: 'satis', miktar: -1, tutar: -50 });
  const cards = [card('a'), card('crane', { kartTuru: 'hizmet' })];
  // The product without a card still counts in the whole, which makes 50 of 100. If the service
  // counted too, the share would be a third.
  const report = buildAbcReport(cards, [used('a'), used('gone'), used('crane')]);
  expect(texts(report.rows)).toEqual(['A · a | %50 tüketim payı | 50 ₺']);
});

test('an inventory takes back what has moved in the depot since', () => {
  const cards = [card('Vana', { miktar: 12, alisFiyati: 10 }), card('Gaz', { miktar: 3 })];
  // For the evening of the 4th just the first and the last movement matter: the second is of a
  // vehicle and the third came before.
  const movements = [
    movement({ stokId: 'Vana', miktar: 5, tarih: at(day(5)) }),
    movement({ stokId: 'Vana', miktar: -9, tarih: at(day(5)), konum: 'arac' }),
    movement({ stokId: 'Vana', miktar: 4, tarih: at(day(3)) }),
    movement({ stokId: 'Gaz', miktar: 3, tarih: at(day(5)) }),
  ];
  const inventory = (moment: Date) => buildInventoryReport(cards, movements, moment);
  // Vana is 12 - 5 = 7, worth 70. Gaz is 3 - 3 = 0 and gets no row.
  expect(texts(inventory(day(4, 23)).rows)).toEqual(['Vana | 7 adet | 70 ₺']);
  expect(inventory(day(4, 23)).sheet.at(-1)).toEqual(['Toplam', '', '', '', '', '', 70]);
  // By the evening of the 5th nothing has moved since, so both products stand with today's
  // quantity.
  expect(inventory(day(5, 23)).rows).toHaveLength(2);
});

test('an inventory that stays open doesn’t take in what comes in meanwhile', async () => {
  const cards = new BehaviorSubject<StockCardRecord[] | undefined>(undefined);
  const movements = [movement({ stokId: 'Vana', miktar: 4, tarih: at(day(5)) })];
  const shown: string[][] = [];
  withCardsOfThen(Promise.resolve(movements), cards).subscribe((read) =>
    shown.push(texts(buildInventoryReport(read.cards, read.moved, day(4)).rows)),
  );
  // Gives the promise of the movements a turn to resolve before the first cards come.
  await Promise.resolve();
  // From 14 pieces the 4 that came later are taken off, which leaves 10. Had the second read with
  // 19 been taken in, a further inventory of 15 would follow, since the movements are the old
  // ones.
  for (const miktar of [14, 19]) cards.next([card('Vana', { miktar, ortalamaMaliyet: 100 })]);
  expect(shown).toEqual([['Vana | 10 adet | 1.000 ₺']]);
});
