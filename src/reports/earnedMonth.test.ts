/*
 * Plays one month of a small business through the real write and report code and compares the
 * outcome with figures worked out by hand. The hand figures sit in one table without VAT; one
 * builder sends them through a test cloud as a team's offers, invoices, stock and jobs, the other
 * makes plain jobs and offers for somebody working alone. Both return the same shape, so a single
 * test body can check offer costs, the loss verdict, the profit figures, the PDF and the job
 * report. The order of writes in the team's month matters, since several costs depend on what was
 * known when an offer was accepted.
 */
import { expect, test } from 'vitest';
import { repositoryFor } from '#/data/repositoryFor.test.support';
import { momentAt } from '#/kit/text/calendar';
import { formatTl } from '#/kit/text/money';
import { monthPeriodOf } from '#/kit/text/periods';
import { cashMovement } from '#/model/cashMovement';
import { costSummary } from '#/model/costSummary';
import { job } from '#/model/job';
import { jobCostEntry } from '#/model/jobCostEntry';
import { joinPurchasePrices, purchase, purchasePrices } from '#/model/purchase';
import { purchaseInvoice } from '#/model/purchaseInvoice';
import { quote, quoteNetTotal } from '#/model/quote';
import { quoteMaterialCost } from '#/model/quoteMaterialCost';
import { movementSummary, quantityChangeFields, stockCard } from '#/model/stockCard';
import { supplier } from '#/model/supplier';
import { readUserProfile } from '#/model/user';
import type { Fields } from '#/model/writes';
import { newInvoiceDraft } from '#/purchasing/invoices/invoiceDraft';
import { purchaseInvoiceWrites } from '#/purchasing/invoices/purchaseInvoiceWrites';
import { buildProfitReportPdf } from '#/reports/month/buildProfitReportPdf';
import { computeProfitFigures } from '#/reports/month/computeProfitFigures';
import { buildJobProfitReport, buildOwnJobProfitReport } from '#/stock/report/jobProfitReport';
import { marginCheck } from '#cloud/functions/quotes/marginCheck';
import { buildBusiness } from '#cloud/local/demo/buildBusiness';
import { openTestCloud } from '#cloud/local/functions/testCloud';
import { readPages } from '#e2e/documents/readPages';

const day = momentAt(2026, 12, 10, 10);
const period = monthPeriodOf(day);

/** What was sold, for how much, and what its goods cost without VAT: reckoned by hand. */
const sold = {
  // Dearer goods have come since, and a crane costs what its card says.
  klima: { goods: { klima: [1, 40_000], vinc: [1, 5000] }, labour: 5000, discount: 2000, cost: 24_000 },
  // None was left: it had to be bought at today's price.
  kombi: { goods: { kombi: [1, 33_000] }, labour: 0, discount: 0, cost: 28_000 },
  // Nobody knew its price before the invoice came.
  daikin: { goods: { daikin: [1, 30_000] }, labour: 0, discount: 0, cost: 22_000 },
  // Ordered for 100, billed for 150.
  vana: { goods: { vana: [4, 300] }, labour: 0, discount: 0, cost: 600 },
} as const;
/**
 * Insertion order of the table decides the order of the sales; monthAlone relies on it when it
 * takes kombi by position.
 */
type Sale = keyof typeof sold;
const sales = Object.keys(sold) as Sale[];
/**
 * Cost of one piece without VAT, for the month of who works alone. It must stay in step with the
 * costs above: klima 20,000 plus vinc 4000 gives 24,000, and four vana at 150 give 600.
 */
const unitCosts: { [card: string]: number } = {
  klima: 20_000,
  vinc: 4000,
  kombi: 28_000,
  daikin: 22_000,
  vana: 150,
};

/**
 * Turns the table's [quantity, unit price] pairs into stored lines, with the card's id as its name
 * too. The caller chooses the cost: the team passes 0, so that a right result can't come from the
 * lines, while monthAlone passes what was paid.
 */
const linesOf = (sale: Sale, costOf: (card: string) => number) =>
  Object.entries(sold[sale].goods).map(([stokId, [miktar, birimFiyat]]) => {
    return { stokId, ad: stokId, miktar, birim: 'adet', birimFiyat, birimMaliyet: costOf(stokId) };
  });
/**
 * An expense of the tested day. The profit check further down subtracts 10,000 and, unless VAT is
 * added on top, 6000; the other amounts must leave the profit as it is.
 */
const spent = (tutar: number, kategori: string) =>
  cashMovement.read('k', { gider: true, tutar, kategori }, day);

/** Where VAT comes on top of prices it is handed on; else it is paid out of them. */
const movementsOf = (fiyatKdv: string) => [
  spent(10_000, 'Personel'),
  spent(6000, fiyatKdv === 'haric' ? 'Kârdan düşmeyen' : 'Diğer'),
  spent(15_000, 'Kârdan düşmeyen'),
  spent(40_000, 'Müşteriye iade'),
  spent(25_000, 'Toptancı ödemesi'),
];

/** A team's month, from its offers to the last invoice. */
async function monthOfTeam(fiyatKdv: string) {
  // The starting stock sets a trap for each way of costing: klima's average of 20,000 differs from
  // its last price of 21,000, vinc is a service whose 4000 must win over its average of 2500,
  // kombi has no stock, and daikin has no cost document at all.
  const cloud = await openTestCloud(
    buildBusiness({
      owner: 'patron',
      profile: { isletme: true, fiyatKdv },
      team: [{ userName: 'mudur', name: 'Can Er', departments: ['mudur'] }],
      documents: {
        'tedarikciler/isi': { ad: 'Isı' },
        'stok/klima': { ad: 'klima', miktar: 5 },
        'stokMaliyetleri/klima': { ortalamaMaliyet: 20_000, alisFiyati: 21_000 },
        'stok/vinc': { ad: 'vinc', kartTuru: 'hizmet', miktar: 1 },
        'stokMaliyetleri/vinc': { ortalamaMaliyet: 2500, alisFiyati: 4000 },
        'stok/kombi': { ad: 'kombi', miktar: 0 },
        'stokMaliyetleri/kombi': { ortalamaMaliyet: 20_000, alisFiyati: 28_000 },
        'stok/daikin': { ad: 'daikin', onay: 'bekliyor' },
        'stok/vana': { ad: 'vana', miktar: 10 },
        'stokMaliyetleri/vana': { ortalamaMaliyet: 100, alisFiyati: 100 },
        'satinAlmalar/o1': {
          siparisNo: 'SP-1',
          tedarikciId: 'isi',
          durum: 'tamam',
          kalemler: [{ stokId: 'vana', ad: 'vana', birim: 'adet', miktar: 10, gelen: 10 }],
        },
        'satinAlmaFiyatlari/o1': { kalemler: [{ stokId: 'vana', birimFiyat: 100 }] },
      },
    }),
  );
  const root = 'users/patron';
  // Reads the state at the moment of the call, so it shows whatever earlier writes have led to.
  const stored = (path: string) => cloud.stored(`${root}/${path}`)!;
  const write = (path: string, merge: Fields) => cloud.write('patron', { path: `${root}/${path}`, merge });
  const business = readUserProfile('patron', cloud.stored(root)!);

  // Enters an invoice of one line the way the app does, from freshly read documents. The card's id
  // doubles as invoice number, which keeps the two invoices apart. The order's prices are read
  // each time but joined only when an order id is given.
  async function bill(stokId: string, miktar: number, tutar: number, orderId = '') {
    const prices = purchasePrices.read('o1', stored('satinAlmaFiyatlari/o1'), day);
    const order = purchase.read('o1', stored('satinAlmalar/o1'), day);
    const kalemler = [{ stokId, ad: stokId, birim: 'adet', miktar, tutar }];
    // Passing the raw line through the model's reader gives the draft lines of the shape that the
    // invoice code works with.
    const { kalemler: lines } = purchaseInvoice.read('', { kalemler }, day);
    const isi = supplier.read('isi', stored('tedarikciler/isi'), day);
    const writes = purchaseInvoiceWrites(repositoryFor(business), {
      draft: { ...newInvoiceDraft('isi', day), number: stokId, orderId, lines },
      supplier: isi,
      order: orderId ? joinPurchasePrices([order], new Map([['o1', prices]]))[0] : undefined,
      suppliers: [isi],
      cards: [stockCard.read(stokId, stored(`stok/${stokId}`), day)],
      isSecond: false,
      now: day,
    });
    await cloud.write('patron', ...writes);
  }

  // Ten vana for 1500 make 150 each against 100 in the order. This comes before the offers, so the
  // four sold must cost 600 and not 400.
  await bill('vana', 10, 1500, 'o1');
  for (const sale of sales) {
    const { labour: iscilik, discount: indirim } = sold[sale];
    // The lines carry a cost of 0, so the costs checked later have to come from the documents
    // under teklifMaliyetleri.
    const offer = {
      malzemeler: linesOf(sale, () => 0),
      iscilik,
      indirim,
      onay: 'onaylandi',
      no: 1,
      fiyatKdv,
    };
    // Vana is sold over the counter; the others point to an appointment, such as r_klima, which is
    // written after acceptance.
    const kind = sale === 'vana' ? { tur: 'perakende' } : { randevuId: `r_${sale}` };
    await write(`teklifler/${sale}`, { ...offer, ...kind, durum: 'gonderildi' });
  }
  // Asked while kombi is still only sent. Its 33,000 lies between the cost without VAT, 28,000,
  // and with it, 33,600, so the answer turns on how VAT is treated.
  const margin = await cloud.call(marginCheck, 'mudur', { teklifId: 'kombi', tutar: 33_000 });
  // Acceptance is a second write on the same document, a step from gonderildi to kabul. It has to
  // come before kombi's delivery, because with none in stock the price of 28,000 counts and not
  // the average of 20,000.
  for (const sale of sales) await write(`teklifler/${sale}`, { durum: 'kabul', sonucTarihi: day });
  // One kombi arrives after its sale. The cost expected for that sale stays 28,000.
  await write('stok/kombi', quantityChangeFields(1, movementSummary('giris', 'Can')));
  const fitted = sales.filter((one) => one !== 'vana');
  // The appointment learns of its offer before the job that names the appointment is written.
  for (const sale of fitted) {
    await write(`randevular/r_${sale}`, { teklifId: sale });
    const work = { malzemeler: linesOf(sale, () => 0), randevuId: `r_${sale}`, tarih: day };
    await write(`isler/${sale}`, work);
  }
  // Daikin's first price arrives after both its offer and its job, and the expected 22,000 must
  // still reach them.
  await bill('daikin', 1, 22_000);
  // Fitted by contract: no job is written for it.
  const kullanilan = [{ stokId: 'vana', ad: 'vana', miktar: 2, birim: 'adet' }];
  // Two vana at 150 add 300 of material without any turnover, which lifts the sales' 74,600 to the
  // 74,900 expected below.
  await write('randevular/bakim', { durum: 'tamam', baslama: day, kullanilan });
  expect(await cloud.repeatEvents()).toEqual([]);

  // Read back only now, after the last invoice, so that the offers and their costs include
  // everything that came late.
  const acceptedSales = sales.map((id) => quote.read(id, stored(`teklifler/${id}`), day));
  const costs = {
    seesCosts: true,
    business,
    stockCards: [],
    summaries: new Map(sales.map((id) => [id, costSummary.read(id, stored(`teklifMaliyetleri/${id}`), day)])),
  };
  const jobCosts = cloud
    .documentsIn(`${root}/isMaliyetleri`)
    .map((fields) => jobCostEntry.read('', fields, day));
  // Only the fitted sales have jobs here; vana reaches the report through the accepted sales
  // alone.
  return {
    business,
    costs,
    offers: acceptedSales,
    isLoss: margin.durum === 'zarar',
    records: {
      jobs: fitted.map((id) => job.read(id, stored(`isler/${id}`), day)),
      acceptedSales,
      jobCosts: new Map(jobCosts.map((one) => [one.isId, one])),
    },
    jobProfit: buildJobProfitReport(jobCosts, acceptedSales, business),
  };
}

/** Who works alone types what he paid, VAT included. All that he sells becomes a job. */
function monthAlone(fiyatKdv: string) {
  // The profile has no isletme, which is what later tells the test body that vana has a job as
  // well.
  const business = readUserProfile('tek', { fiyatKdv });
  // For example 28,000 becomes 33,600 for kombi. With VAT on top, the code under test has to take
  // that fifth out again.
  const paid = (card: string) => unitCosts[card]! * 1.2;
  // The discount is folded into labour: klima's 5000 less 2000 is stored as 3000, which keeps its
  // total at 48,000.
  const priced = sales.map((id) => {
    const { labour, discount } = sold[id];
    return { id, fields: { malzemeler: linesOf(id, paid), iscilik: labour - discount } };
  });
  const vana = { stokId: 'vana', ad: 'vana', miktar: 2, birimMaliyet: paid('vana') };
  const jobs = [
    ...priced.map(({ id, fields }) => job.read(id, fields, day)),
    job.read('bakim', { malzemeler: [vana] }, day),
  ];
  // No summaries are given, so the costs must be found in the lines themselves.
  const costs = { seesCosts: true, business, stockCards: [], summaries: new Map() };
  const offers = priced.map(({ id, fields }) => quote.read(id, { ...fields, fiyatKdv }, day));
  const kombi = offers[1]!;
  // The accepted sales stay empty, so the jobs alone must bring the turnover of 112,200.
  return {
    business,
    costs,
    offers,
    isLoss: quoteNetTotal(kombi) < quoteMaterialCost(kombi, costs),
    records: { jobs, acceptedSales: [], jobCosts: new Map() },
    jobProfit: buildOwnJobProfitReport(jobs, () => '', business),
  };
}

// An empty choice is expected to give the same figures as dahil; only haric counts as VAT on top.
test.each([
  ['a team, prices with VAT', monthOfTeam, 'dahil'],
  ['a team that has chosen nothing', monthOfTeam, ''],
  ['a team, + KDV', monthOfTeam, 'haric'],
  ['alone, prices with VAT', monthAlone, 'dahil'],
  ['alone, nothing chosen', monthAlone, ''],
  ['alone, + KDV', monthAlone, 'haric'],
])(
  'offers, approval, jobs, report and paper agree with a month reckoned by hand: %s',
  async (_, live, vat) => {
    const { business, costs, offers, isLoss, records, jobProfit } = await live(vat);
    const isAdded = vat === 'haric';
    // Where prices include VAT the cost does too: klima's 24,000 becomes 28,800.
    const costOf = (id: Sale) => (isAdded ? sold[id].cost : sold[id].cost * 1.2);
    expect(offers.map((one) => [one.id, quoteMaterialCost(one, costs)])).toEqual(
      sales.map((id) => [id, costOf(id)]),
    );
    // Kombi sells for 33,000: a loss against 33,600, a gain against 28,000.
    expect(isLoss).toBe(!isAdded);

    const movements = movementsOf(vat);
    const figures = computeProfitFigures(period, { ...records, movements, collections: [] }, costs);
    // Turnover is 48,000 + 33,000 + 30,000 + 1200. Material is 74,900, or 89,880 with a fifth
    // added.
    const [turnover, materialCost] = [112_200, isAdded ? 74_900 : 89_880];
    // Gives 27,300 with VAT on top and 6320 otherwise.
    const profit = turnover - materialCost - 10_000 - (isAdded ? 0 : 6000);
    expect(figures).toMatchObject({ turnover, materialCost, profit, missingCostLines: 0 });
    expect((await readPages(await buildProfitReportPdf(business, figures, day)))[0]).toContain(
      `Kâr | ${formatTl(profit)}`,
    );

    // A team sells over the counter without a job.
    const fitted = sales.filter((id) => !business.isletme || id !== 'vana');
    // Skips the heading row and takes the last cell of each other row. An empty or zero cell
    // becomes an empty list, which flatMap drops, so bakim, which has no expected figure, can't
    // add one.
    const earned = jobProfit.sheet.slice(1).flatMap((row) => (row.at(-1) as number) || []);
    // Both sides are sorted by number, since the order of the rows is not what is tested. Klima,
    // for example, earns 24,000 or, with VAT in its cost, 19,200.
    expect(earned.sort((a, b) => a - b)).toEqual(
      fitted
        .map((id) => quoteNetTotal(offers.find((one) => one.id === id)!) - costOf(id))
        .sort((a, b) => a - b),
    );
  },
);
