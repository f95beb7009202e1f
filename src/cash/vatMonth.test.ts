/*
 * Plays a month of sales against a local test cloud, once with VAT left out of the prices and once
 * with VAT included. Customers with equal offers pay, cancel and get invoices in different ways.
 * After each stage owed() reckons every accepted sale through the customer card, the statement,
 * the payment reminder and the accountant's workbook, and fails if they differ. The stages build
 * on one another, so the expected sums depend on the order of the steps.
 */
import { expect, test } from 'vitest';
import { reckonDesk } from '#/cash/desk/cashCount';
import { quotePaymentWrites, saleWrites } from '#/cash/payment/quotePaymentWrites';
import { buildStatementLines, statementBalance } from '#/cash/statement/statementLines';
import { customerBalance } from '#/customers/card/customerBalance';
import { amountToAsk } from '#/customers/receivables/sendPaymentReminder';
import { phonesOf } from '#/data/phonesOf.test.support';
import { repositoryFor } from '#/data/repositoryFor.test.support';
import { formatLira } from '#/kit/text/money';
import { sumOf } from '#/kit/text/numbers';
import { cashCustody } from '#/model/cashCustody';
import { cashDeskOpening, cashDeskOpeningToMap, cashMovement } from '#/model/cashMovement';
import { collection } from '#/model/collection';
import { customer } from '#/model/customer';
import { job } from '#/model/job';
import { quote } from '#/model/quote';
import { mostToPay, usualVat } from '#/model/quoteBalance';
import { openReceivables, outstandingOnSales } from '#/model/receivables';
import { readUserProfile } from '#/model/user';
import { type Fields, serverTime, type Write } from '#/model/writes';
import { closingOf, quoteClosingFields } from '#/quotes/afterSale/quoteClosing';
import { draftOf, formOfQuote } from '#/quotes/editor/quoteForm';
import { quoteWrites } from '#/quotes/editor/quoteWrites';
import { accountantWorkbookSheets } from '#/reports/accountant/accountantWorkbookSheets';
import { cancelCollection } from '#cloud/functions/money/cancelCollection';
import { refundMoney } from '#cloud/functions/money/refundMoney';
import { buildBusiness } from '#cloud/local/demo/buildBusiness';
import { openTestCloud } from '#cloud/local/functions/testCloud';

/** Ten customers with an offer of 10.000 ₺ each, named for how they pay. */
const offers: { [customer: string]: Fields } = {
  atOnce: {},
  counter: { tur: 'perakende' },
  wrongly: {},
  cancelled: {},
  before: {},
  after: {},
  inParts: {},
  lowRate: {},
  visited: { randevuId: 'r' },
  // Written before the firm left VAT out of its prices.
  revised: { fiyatKdv: 'dahil', iscilik: 11_000, toplam: 11_000 },
};

async function openMonth(fiyatKdv: 'haric' | 'dahil') {
  // A day back, so that the writes, which are dated some minutes after it, still fall before the
  // present moment at which owed() closes the month.
  const start = new Date(Date.now() - 86_400_000);
  const usual = {
    fiyatKdv,
    iscilik: 10_000,
    toplam: 10_000,
    odenen: 0,
    durum: 'gonderildi',
    onay: 'onaylandi',
  };
  // The customer's key serves as customer id, name and offer id alike; the helpers below find
  // records by it. What an offer sets for itself is spread last and wins over the usual fields.
  const documents = Object.entries(offers).flatMap(([name, offer], index): [string, Fields][] => {
    const of = { musteriId: name, musteriAd: name, hazirlayanUid: 'burak', tarih: start, no: index + 1 };
    return [
      [`musteriler/${name}`, { ad: name, satisciUid: 'burak' }],
      [`teklifler/${name}`, { ...of, ...usual, ...offer }],
    ];
  });
  const cloud = await openTestCloud(
    buildBusiness({
      owner: 'patron',
      profile: { isletme: true, firmaAdi: 'Poyraz', fiyatKdv },
      team: [
        { userName: 'burak', name: 'Burak Tan', departments: ['satis'] },
        { userName: 'su', name: 'Su Can', departments: ['muhasebe'] },
      ],
      documents: {
        ...Object.fromEntries(documents),
        'kasaTanimlari/acilis': cashDeskOpeningToMap({ tutar: 0, tarih: start }),
        'isler/is': { musteriId: 'visited', randevuId: 'r', iscilik: 10_000, kalan: 10_000, tarih: start },
      },
    }),
  );
  const { all, write } = phonesOf(cloud);
  const business = readUserProfile('patron', cloud.stored('users/patron')!);
  // One counter for ids and for minutes: the first writer is dated start plus 1 minute and the
  // next new id is yeni2. Ids do not repeat, and later steps get later times.
  let ids = 0;
  // The acting person's profile is read from the cloud on each call, while the business stays as
  // it was when the month opened.
  const writingAs = (uid: string) => ({
    repository: repositoryFor(readUserProfile(uid, cloud.stored(`users/${uid}`)!), business),
    newId: () => `yeni${++ids}`,
    now: new Date(start.getTime() + ++ids * 60_000),
  });
  // A revision leaves the earlier offer behind as revize, so that one is passed over. The search
  // runs on each call, because every step has to work on what the one before has stored.
  const saleOf = (name: string) =>
    all('teklifler', quote).find((one) => one.musteriId === name && one.durum !== 'revize')!;
  const change = (name: string, update: Fields): Write[] => [
    { path: `users/patron/teklifler/${saleOf(name).id}`, update },
  ];

  return {
    mostOf: (name: string) => mostToPay(saleOf(name), business),
    sell: (name: string) => write('burak', saleWrites(saleOf(name), writingAs('burak'))),
    pay: (name: string, amount: number, by = 'su') =>
      write(by, quotePaymentWrites(saleOf(name), { amount, method: 'Nakit' }, writingAs(by))),
    async revise(name: string, indirim: string) {
      // The opened offer and the moment are fixed before anything is written; after the writes
      // saleOf would find the new offer instead.
      const [opened, { repository, newId, now }] = [saleOf(name), writingAs('patron')];
      const buyer = customer.read(name, { ad: name, isletme: true }, now);
      const form = { ...formOfQuote(opened, buyer, true), indirim };
      const edit = { draft: draftOf(form), opened, isRevision: true, person: business, business };
      const saving = { form, edit: { ...edit, labourList: [], stockCards: [] }, customer: buyer, opened };
      // The revision is a new document under the old offer number.
      const fresh = { id: newId(), no: opened.no, now, devices: [], meeting: undefined };
      for (const { writes } of quoteWrites({ ...saving, ...fresh }, repository, { cards: [], newId }))
        await write('patron', writes);
    },
    /** With the VAT that the form proposes, unless the invoice says otherwise. */
    invoice(name: string, vat?: number) {
      const sale = saleOf(name);
      const opened = closingOf(sale);
      // A given 0 is kept, since only undefined falls back to the proposal. The proposal goes by
      // the sale's own fiyatKdv and not by the firm's, so an offer with VAT included gets none on
      // top.
      const invoiceVat = vat ?? (sale.fiyatKdv === 'haric' ? usualVat(sale) : 0);
      const closing = { ...opened, invoiceNumber: `F${sale.no}`, invoiceKind: 'e-Arşiv', invoiceVat };
      return write('su', change(name, quoteClosingFields(sale, { opened, closing }, 'Su Can', new Date())));
    },
    takeBackPayment(name: string) {
      // Takes the first payment found for the sale, so it is meant for a customer who has paid
      // once.
      const wrong = all('tahsilatlar', collection).find(({ teklifId }) => teklifId === name)!;
      return cloud.call(cancelCollection, 'su', { tahsilatId: wrong.id, sebep: 'Yanlış müşteri' });
    },
    async cancelAndRefund(name: string, tutar: number) {
      const reason = { iptalSebep: 'Vazgeçti', iptalEden: 'Nermin', iptalTarihi: serverTime };
      // The sale is cancelled first and the money returned after it, as two separate steps.
      await write('patron', change(name, { durum: 'iptal', ...reason }));
      await cloud.call(refundMoney, 'su', { teklifId: name, tutar, sebep: 'Vazgeçti' });
    },

    /** What each customer owes, on which all places have to agree, as the cash has to with what was paid. */
    owed() {
      const [jobs, quotes] = [all('isler', job), all('teklifler', quote)];
      const [collections, movements] = [all('tahsilatlar', collection), all('kasa', cashMovement)];
      const opening = cashDeskOpening.read('a', cloud.stored('users/patron/kasaTanimlari/acilis')!, start);
      const desk = reckonDesk(opening, { collections, movements }, new Date()).expected;
      const held = sumOf(all('nakitZimmet', cashCustody), ({ iptal, tutar }) => (iptal ? 0 : tutar));
      // Holds because each payment of this month is in cash and the desk opens with 0: what lies
      // in the desk and what staff still hold must equal what the sales say was paid. Money given
      // back has to leave both sides.
      expect(desk + held).toBe(sumOf(quotes, ({ odenen }) => odenen));

      const sales = quotes.filter(({ durum }) => durum === 'kabul');
      // Empty parts that the workbook asks for and this month has no use for.
      const none = { salesOfJobs: [], invoices: [], suppliers: [], supplierMovements: [], missingParts: [] };
      const workbook = accountantWorkbookSheets({
        month: { ...none, start, end: new Date(), collections, movements, jobs, sales },
        customers: [],
        business,
      });
      // Only accepted sales are gone through, so the cancelled customer drops out of the result.
      const accounts = sales.map(({ musteriId }) => {
        const isHis = (one: { musteriId: string }) => one.musteriId === musteriId;
        const valid = collections.filter((one) => isHis(one) && !one.iptal);
        // The job of the visited customer is included although it was sold with the offer; if it
        // counted beside the sale, his debt would be 20.000 instead of 10.000.
        const books = { jobs: jobs.filter(isHis), quotes: quotes.filter(isHis), collections: valid };
        const amount = outstandingOnSales(openReceivables(books.jobs, sales.filter(isHis), true));
        const { tiles, note } = customerBalance(books.jobs, books.quotes, true)!;
        // Rows are found by the customer's id, which works because the name is the same word here.
        const row = workbook.get('Satışlar')!.find((cells) => cells[2] === musteriId)!;
        // Price, VAT and paid stand side by side in the row. For inParts after the invoice, with
        // VAT left out, they come to 10.000 + 2.000 - 4.000 = 8.000.
        const [price, vat, paid] = row.slice(4, 7).map(Number);
        // The card's note is compared too: the expected text ends right after the space, so the
        // note has to be empty.
        expect({
          card: `${tiles[2]!.value} ${note}`,
          statement: statementBalance(buildStatementLines(books)),
          asked: amountToAsk({ amount, title: '' }, books).amount,
          workbook: price! + vat! - paid!,
        }).toEqual({ card: `${formatLira(amount)} `, statement: amount, asked: amount, workbook: amount });
        return [musteriId, amount];
      });
      // Customers who owe nothing are left out, so an empty object means that all is settled.
      return Object.fromEntries(accounts.filter(([, amount]) => amount !== 0));
    },
  };
}

test.each([
  ['haric', 2000],
  ['dahil', 0],
] as const)(
  'through a month with VAT "%s" all places name one debt, and who has paid owes nothing',
  async (choice, vat) => {
    // A fresh cloud for each choice, so the two runs share no records.
    const { sell, pay, mostOf, owed, ...month } = await openMonth(choice);
    const whole = 10_000 + vat;

    // Four pay on the spot all that they will ever owe.
    await month.revise('revised', '1000');
    for (const name of Object.keys(offers)) await sell(name);
    // They pay the most that can be asked, which is 12.000 with VAT left out, though no invoice is
    // written yet. They have to end at zero and not in credit.
    for (const name of ['atOnce', 'counter', 'wrongly', 'cancelled']) await pay(name, mostOf(name), 'burak');
    const waiting = { before: 10_000, after: 10_000, inParts: 10_000, lowRate: 10_000, visited: 10_000 };
    // Before the invoice the open sales stand at their bare price in both runs, so the expected
    // sums do not depend on the choice.
    expect(owed()).toEqual({ ...waiting, revised: 10_000 });
    // His offer was 11.000 with VAT included, less the discount of 1.000; nothing may come on top
    // even where the firm now leaves VAT out.
    expect(mostOf('revised')).toBe(10_000);

    // With his payment gone he owes 10.000 again and not the 12.000 he had paid, as the VAT is not
    // yet invoiced.
    await month.takeBackPayment('wrongly');
    await month.cancelAndRefund('cancelled', whole);
    await pay('before', 10_000);
    await pay('revised', 10_000);
    await pay('inParts', 4000);
    const { before, ...later } = waiting;
    // The offer paid with 10.000 is settled for now, and 4.000 in part leaves 6.000.
    expect(owed()).toEqual({ ...later, wrongly: 10_000, inParts: 6000 });

    const { cancelled, ...standing } = offers;
    // Only lowRate names its own VAT, half the usual: 1.000, or 0 where prices include it.
    for (const name of Object.keys(standing))
      await month.invoice(name, name === 'lowRate' ? vat / 2 : undefined);
    // The invoice brings the VAT into the debt: 12.000 for those who have paid nothing, 8.000
    // after the part payment and 11.000 at the lower rate.
    const invoiced = {
      wrongly: whole,
      after: whole,
      visited: whole,
      inParts: whole - 4000,
      lowRate: 10_000 + vat / 2,
    };
    // Who paid 10.000 before the invoice now owes the 2.000 of VAT. Where prices include it he
    // owes nothing, and spreading false adds no entry.
    expect(owed()).toEqual({ ...invoiced, ...(vat > 0 && { before: vat }) });

    await pay('inParts', 3000);
    // The amount is asked anew for each one, so inParts pays only what his 4.000 and 3.000 have
    // left open.
    for (const name of Object.keys(standing)) await pay(name, mostOf(name));
    expect(owed()).toEqual({});
  },
);
