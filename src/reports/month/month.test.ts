import { expect, test } from 'vitest';
import { formatLira } from '#/kit/text/money';
import { monthPeriodOf } from '#/kit/text/periods';
import { appointment } from '#/model/appointment';
import { cashMovement } from '#/model/cashMovement';
import { collection } from '#/model/collection';
import { costSummary } from '#/model/costSummary';
import { job } from '#/model/job';
import { ledgerFigures } from '#/model/ledgerFigures';
import { quote } from '#/model/quote';
import type { QuoteCosts } from '#/model/quoteMaterialCost';
import { stockCard } from '#/model/stockCard';
import { user } from '#/model/user';
import type { Fields } from '#/model/writes';
import { buildProfitReportPdf } from '#/reports/month/buildProfitReportPdf';
import { computeProfitFigures, type MonthRecords } from '#/reports/month/computeProfitFigures';
import { dailyBars, sixMonthBars } from '#/reports/month/monthlyCollections';
import { profitReport, workSummary } from '#/reports/month/profitReport';
import { sellersOfMonth, techniciansOfMonth } from '#/reports/month/teamPerformance';
import { readPages } from '#e2e/documents/readPages';

const now = new Date('2026-12-30T12:00:00+03:00');
const on = (day: string) => ({ toDate: () => new Date(`${day}T10:00:00+03:00`) });
const period = monthPeriodOf(now);
const business = user.read('patron', { isletme: true, firmaAdi: 'Poyraz Klima', fiyatKdv: 'dahil' }, now);
const costs: QuoteCosts = {
  seesCosts: true,
  business,
  summaries: new Map(),
  stockCards: [stockCard.read('valve', { alisFiyati: 150 }, now), stockCard.read('unknown', {}, now)],
};
const jobOf = (id: string, fields: Fields = {}) => job.read(id, { tarih: on('2026-12-10'), ...fields }, now);
const sale = (id: string, fields: Fields) =>
  quote.read(id, { durum: 'kabul', iscilik: 3000, ...fields }, now);
const paid = (tutar: number, fields: Fields = {}) =>
  collection.read('c', { tutar, tarih: on('2026-12-10'), ...fields }, now);
const moved = (tutar: number, fields: Fields) =>
  cashMovement.read('k', { tutar, tarih: on('2026-12-10'), ...fields }, now);
const spent = (tutar: number, kategori: string) => moved(tutar, { gider: true, kategori });
const goods = (stokId: string, fields: Fields = {}) => ({
  stokId,
  ad: stokId,
  miktar: 2,
  birimFiyat: 400,
  ...fields,
});

/** As the server has it: one piece of the valve cost that much. */
const noted = (birimMaliyet: number) => ({ stokId: 'valve', ad: 'valve', birimMaliyet });

const figuresOf = (records: Partial<MonthRecords>, known: Partial<QuoteCosts> = {}) =>
  computeProfitFigures(
    period,
    { jobs: [], collections: [], movements: [], acceptedSales: [], jobCosts: new Map(), ...records },
    { ...costs, ...known },
  );

test('work that came from a sale counts once: with the sale, in the month of the yes', () => {
  const jobsOfMonth = [
    jobOf('of this month’s sale', { iscilik: 3000, randevuId: 'a' }),
    jobOf('of an earlier sale', { iscilik: 3000, randevuId: 'b' }),
    jobOf('other', { iscilik: 500, randevuId: 'c' }),
    jobOf('debt', { iscilik: 70, cari: true }),
    jobOf('debt of last year', { iscilik: 9000, cari: true, not: 'Açılış bakiyesi 2025' }),
    jobOf('typed by hand', { iscilik: 9000, cari: true, not: 'açılış Bakiyesi' }),
    jobOf('VAT of a sale', { iscilik: 9000, cari: true, not: 'KDV · T-0782' }),
    jobOf('VAT of a job', { iscilik: 9000, cari: true, not: 'İşin KDV’si ' }),
    jobOf('a debt that holds VAT', { iscilik: 30, cari: true, not: 'KDV dahil kombi montajı' }),
  ];
  const { turnover, jobs, salesCount } = figuresOf({
    jobs: jobsOfMonth,
    acceptedSales: [
      sale('now', { randevuId: 'a', sonucTarihi: on('2026-12-01'), indirim: 200 }),
      sale('before', { randevuId: 'b', sonucTarihi: on('2026-11-30') }),
    ],
  });
  expect([turnover, workSummary(jobs, salesCount), workSummary(jobsOfMonth, salesCount)]).toEqual([
    2800 + 500 + 70 + 30,
    '1 iş · 1 satış · 2 borç satırı',
    '3 iş · 1 satış · 2 borç satırı',
  ]);
});

test.each<
  [what: string, fields: Fields, summary: Fields | undefined, known: Partial<QuoteCosts>, expected: number[]]
>([
  ['by the stock card', { malzemeler: [goods('valve')] }, undefined, {}, [300, 0]],
  ['unknown', { malzemeler: [goods('unknown')] }, undefined, {}, [0, 1]],
  [
    'without a team, no card is asked',
    { malzemeler: [goods('valve')] },
    undefined,
    { business: { ...business, isletme: false } },
    [0, 1],
  ],
  [
    'used up since, it cost what was paid for it',
    { malzemeler: [goods('valve')] },
    undefined,
    { stockCards: [stockCard.read('valve', { ortalamaMaliyet: 100, alisFiyati: 150 }, now)] },
    [200, 0],
  ],
  ['not of a discount', { malzemeler: [goods('İndirim', { birimFiyat: -50 })] }, undefined, {}, [0, 0]],
  ['hidden', { malzemeler: [goods('valve')] }, undefined, { seesCosts: false }, [0, 0]],
  [
    'as it was when the work was done',
    { malzemeler: [goods('valve'), goods('unknown')] },
    { toplam: 180, maliyetsiz: 1, kalemler: [noted(90), { stokId: 'unknown', ad: 'unknown', miktar: 2 }] },
    {},
    [180, 1],
  ],
  ['with what its technician used besides', {}, { toplam: 270, kalemler: [noted(90)] }, {}, [270, 0]],
  [
    'older, it lacked a price that its card has by now',
    { malzemeler: [goods('pipe'), goods('valve')] },
    { toplam: 80, maliyetsiz: 1, kalemler: [{ stokId: 'pipe', ad: 'pipe', birimMaliyet: 40 }, noted(0)] },
    {},
    [380, 0],
  ],
  ['of older work only the sum', { malzemeler: [goods('valve')] }, { toplam: 500 }, {}, [500, 0]],
  ['an empty note says nothing', { malzemeler: [goods('valve')] }, { toplam: 0 }, {}, [300, 0]],
])('the material of a job: %s', (_, fields, summary, known, expected) => {
  const jobCosts = new Map(summary ? [['j', costSummary.read('j', summary, now)]] : []);
  const exclusive = { business: { ...business, fiyatKdv: 'haric' } } as const;
  const { materialCost, missingCostLines } = figuresOf(
    { jobs: [jobOf('j', fields)], jobCosts },
    { ...exclusive, ...known },
  );
  expect([materialCost, missingCostLines]).toEqual(expected);
});

test('what was used by contract, and on a job that was cancelled since, is a cost of the month; sold work has its own', () => {
  const jobCosts = new Map(
    ['written', 'sold', 'contract', 'cancelled'].map((id, index) => [
      id,
      costSummary.read(id, { toplam: 10 ** index }, now),
    ]),
  );
  const { materialCost } = figuresOf(
    {
      jobs: [jobOf('written'), jobOf('sold', { randevuId: 'a' })],
      acceptedSales: [sale('t', { randevuId: 'a', sonucTarihi: on('2026-11-30') })],
      jobCosts,
    },
    { business: { ...business, fiyatKdv: 'haric' } },
  );
  expect(materialCost).toBe(1 + 100 + 1000);
});

test('goods bought, money given back and what the owner takes lower the cash, not the profit', () => {
  const figures = figuresOf({
    jobs: [jobOf('j', { iscilik: 5000 })],
    movements: [
      spent(800, 'Malzeme alımı'),
      spent(200, 'Toptancı ödemesi'),
      spent(300, 'Müşteriye iade'),
      spent(1000, 'Kira'),
      spent(700, 'Kârdan düşmeyen'),
      moved(400, { kategori: 'Ürün satışı' }),
    ],
  });
  expect([figures.profit, figures.money.net]).toEqual([4000, -2600]);
  const notes = [
    expect.stringMatching(/^Mal alımı 1\.000.₺ kâra/),
    expect.stringMatching(/^İade 300.₺ kâra/),
    expect.stringMatching(/^Kasaya "Kârdan düşmeyen" diye yazılan 700.₺ düşülmedi/),
  ];
  expect(profitReport(figures, business, formatLira).notes).toEqual(notes);
  const alone = { ...business, isletme: false };
  expect(profitReport(figures, alone, formatLira).notes).toEqual([
    ...notes,
    expect.stringMatching(/^Kasaya elle yazılan ürün satışı 400.₺ kâra girmez/),
  ]);
});

test('a price that only he can write into his job: who works alone reads where', () => {
  const figures = figuresOf({ jobs: [jobOf('j', { malzemeler: [goods('unknown')] })] });
  const warningsOf = (profile: Fields) =>
    profitReport(figures, user.read('u', profile, now), formatLira).warnings;
  const missing = '1 kalemin alış fiyatı yok; kâr olduğundan yüksek görünür.';
  expect([{ isletme: true }, { rol: 'temsilci' }, {}].map(warningsOf)).toEqual([
    [missing],
    [missing],
    [
      `${missing} Alış fiyatını işi düzenleyip kaleme yaz; hangisi olduğu "İş kârı"nda yazar. İmzalanan iş düzenlenemez.`,
    ],
  ]);
});

test.each([
  ['a count and its correction leave the profit as it was', [-40_000, 40_000], 0],
  ['what stays missing is lost', [-500, 300], -200],
  ['what is found earns nothing', [-500, 800], 0],
])('%s', (_, differences, profit) => {
  const movements = differences.map((difference) =>
    moved(Math.abs(difference), { gider: difference < 0, kaynak: 'sayim', kategori: 'Kasa sayım farkı' }),
  );
  expect(figuresOf({ movements }).profit).toBe(profit);
});

test('cash that went through the hands of staff counts once, and the net is the cash desk’s', () => {
  const collections = [
    paid(1000, { tedarikciId: 'isi' }),
    paid(400, { zimmetUid: 'satis' }),
    paid(250, { zimmetUid: 'satis' }),
  ];
  const movements = [
    moved(400, { kaynak: 'nakitTeslimi' }),
    moved(60, { kategori: 'Diğer gelir' }),
    spent(100, 'Kira'),
  ];
  const { money } = figuresOf({ collections, movements });
  expect(money).toEqual({
    collected: 1650,
    paidWholesalers: 1000,
    otherIncome: 60,
    withStaff: 250,
    expense: 100,
    net: 1360,
  });
  expect(money.net).toBe(ledgerFigures(collections, movements).net);
  const { cash, cashNotes } = profitReport(figuresOf({ collections, movements }), business, formatLira);
  expect(cashNotes).toEqual([expect.stringMatching(/^1\.000.₺ toptancının POS'una çekildi/)]);
  expect(cash.reduce((sum, { amount }) => sum + amount, 0)).toBe(money.net);
  // What was taken in November comes in December.
  expect(figuresOf({ movements }).money).toMatchObject({ collected: 0, withStaff: -400, net: 360 });
});

test('bars for six months, and for each day until today', () => {
  const collections = [
    paid(100),
    paid(20),
    paid(7, { tarih: on('2026-07-31') }),
    paid(5, { tarih: on('2025-12-10') }),
  ];
  expect(sixMonthBars(collections, now).map(({ label, value, text }) => `${label} ${value} ${text}`)).toEqual(
    ['Tem 7 7', 'Ağu 0 ', 'Eyl 0 ', 'Eki 0 ', 'Kas 0 ', 'Ara 120 120'],
  );
  const days = dailyBars(collections, now);
  expect(days).toHaveLength(30);
  expect(days.filter(({ value }) => value > 0).map(({ key, value }) => [key, value])).toEqual([[10, 120]]);
  expect(days.flatMap(({ label }) => label || [])).toEqual(['1', '8', '15', '22', 'Bugün']);
});

test('the month on paper, a loss among it', async () => {
  const figures = figuresOf({
    jobs: [jobOf('j', { iscilik: 500, malzemeler: [goods('unknown'), goods('valve')] })],
    collections: [paid(1300)],
    movements: [spent(2000, 'Kira')],
  });
  const pages = await readPages(await buildProfitReportPdf(business, figures, now));
  expect(pages).toHaveLength(1);
  expect(pages[0]).toEqual(
    expect.arrayContaining([
      'Ciro (işler, satışlar ve veresiye) | 2.100 TL',
      'Diğer giderler | -2.000 TL',
      'Malzeme maliyeti (KDV dahil) | -360 TL',
      'Kâr | -260 TL',
      '1 kalemin alış fiyatı yok; kâr olduğundan yüksek görünür.',
      'Net (gelir - gider) | -700 TL',
      'Ortafel · 30.12.2026 tarihinde hazırlandı',
    ]),
  );
});

test('who sold what, and who finished what', () => {
  const business = user.read(
    'patron',
    {
      ekip: {
        burak: { ad: 'Burak', departmanlar: ['satis'] },
        can: { ad: 'Can', departmanlar: ['satis'] },
        elif: { ad: 'Elif', departmanlar: ['ofis'] },
      },
      primKurali: { tur: 'hedefUstu', oran: 5, hedef: 100_000 },
    },
    now,
  );
  const sold = (hazirlayanUid: string, iscilik: number) => sale('s', { hazirlayanUid, iscilik });
  const sales = [
    sold('burak', 130_000),
    sold('can', 90_000),
    sold('elif', 50_000),
    sold('left', 40_000),
    sold('patron', 2000),
    sold('', 1000),
  ];
  const told = (ownRates: [string, number][]) =>
    sellersOfMonth(sales, business, new Map(ownRates)).map((one) =>
      [one.name, one.sales, one.turnover, one.commission ?? '—'].join(' '),
    );
  expect(told([['can', 0]])).toEqual([
    'Burak 1 130000 1500',
    'Can 1 90000 0',
    'Elif 1 50000 —',
    'Eski çalışan 1 40000 —',
    'Patron 2 3000 —',
  ]);
  expect(told([['burak', 10]])[0]).toBe('Burak 1 130000 3000');

  const visit = (fields: Fields) => appointment.read('a', fields, now);
  const hour = (time: string, day = 10) => ({ toDate: () => new Date(`2026-12-${day}T${time}+03:00`) });
  expect(
    techniciansOfMonth([
      visit({ atananAd: 'Ali', hakedis: 300 }),
      visit({ atananAd: 'Hasan ', baslama: hour('09:00'), kapanis: hour('11:30'), hakedis: -20 }),
      visit({
        atananAd: 'Hasan',
        baslama: hour('09:00'),
        kapanis: hour('09:41'),
        eksikler: [{ ad: 'Foto' }],
      }),
      visit({ atananAd: 'Hasan', baslama: hour('12:00'), kapanis: hour('09:41') }),
      visit({ atananAd: 'Hasan', baslama: hour('16:00'), kapanis: hour('17:00', 11) }),
      visit({}),
    ]),
  ).toEqual([
    { name: 'Hasan', finished: 4, averageMinutes: 95, pay: 0, incomplete: 1 },
    { name: 'Ali', finished: 1, averageMinutes: 0, pay: 300, incomplete: 0 },
  ]);
});
