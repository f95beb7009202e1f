/*
 * Checks the customer's account from the books to the printed page. One set of books holds the
 * awkward cases together: sold work, cancelled work, a sum spread over two debts and a payment
 * taken earlier in the day than its debt. The tests compare its lines, notes, PDF text and
 * messages with amounts written out by hand, so a changed amount in the books has to be followed
 * through all of them.
 */
import { expect, test } from 'vitest';
import { buildCustomerStatementPdf } from '#/cash/statement/buildCustomerStatementPdf';
import {
  buildStatementLines,
  overpaymentNote,
  statementBalance,
  statementNote,
} from '#/cash/statement/statementLines';
import { balanceMessageText } from '#/cash/statement/statementMessages';
import type { CustomerBooks } from '#/data/customerBooks';
import { formatDayMonth } from '#/kit/text/dates';
import { formatTl } from '#/kit/text/money';
import { collection } from '#/model/collection';
import { customer } from '#/model/customer';
import { customerAccountTotals } from '#/model/customerAccountTotals';
import { job } from '#/model/job';
import { quote } from '#/model/quote';
import { user } from '#/model/user';
import type { Fields } from '#/model/writes';
import { readPages } from '#e2e/documents/readPages';

const now = new Date('2026-12-30T09:00:00Z');
/**
 * Stands in for a stored timestamp, of which only toDate is provided here. The hour matters: it
 * puts payments before the debts of the same day.
 */
const on = (day: string, hour = '09:00') => ({ toDate: () => new Date(`2026-03-${day}T${hour}:00Z`) });
const work = (id: string, day: string, fields: Fields) => job.read(id, { tarih: on(day), ...fields }, now);
const paid = (tutar: number, fields: Fields) => collection.read('', { tutar, ...fields }, now);

/**
 * Debts that count are 800, 500 and 4500; the job of 4000 shares its randevuId with the accepted
 * sale and is dropped. Payments that count are 1000 and 4500, which leaves 5800 - 5500 = 300.
 */
const books: CustomerBooks = {
  jobs: [
    work('bakim', '01', { iscilik: 800, islemler: ['Klima bakımı'], odenen: 800 }),
    // Sold: the sale stands for it.
    work('montaj', '12', { iscilik: 4000, randevuId: 'r' }),
    work('borc', '10', { iscilik: 500, cari: true, not: 'Filtre', odenen: 200 }),
    work('iptal', '02', { iscilik: 900, iptal: true, odenen: 300, iadeEdilen: 100 }),
  ],
  quotes: [
    quote.read(
      's',
      {
        no: 42,
        durum: 'kabul',
        randevuId: 'r',
        iscilik: 5000,
        indirim: 500,
        odenen: 4500,
        sonucTarihi: on('11', '15:00'),
      },
      now,
    ),
    quote.read('vazgecti', { durum: 'iptal', iscilik: 700, odenen: 250 }, now),
  ],
  collections: [
    // One sum over two debts.
    paid(800, { isId: 'bakim', yontem: 'Nakit', tarih: on('10', '07:00') }),
    paid(200, { isId: 'borc', yontem: '', tarih: on('10', '07:00') }),
    paid(4500, { teklifId: 's', yontem: 'Toptancı POS', tarih: on('11', '08:00') }),
    paid(300, { isId: 'iptal', yontem: 'Nakit', tarih: on('02') }),
    paid(250, { teklifId: 'vazgecti', yontem: 'Nakit', tarih: on('03') }),
    paid(999, { isId: 'borc', iptal: true, yontem: 'Nakit', tarih: on('10') }),
  ],
};

test('the account runs from debt to payment, whatever the hour, and ends at what the card says is left', () => {
  // On the 10th the 800 and the 200 share one moment, and a blank method counts as Nakit, so they
  // become one payment of 1000. On the 10th and the 11th the debt comes first although the payment
  // has the earlier hour.
  const lines = buildStatementLines(books);
  expect(
    lines.map(({ date, description, debt, payment, balance }) => [
      `${formatDayMonth(date)} ${description}`,
      debt - payment,
      balance,
    ]),
  ).toEqual([
    ['1 Mart Klima bakımı', 800, 800],
    ['10 Mart Borç: Filtre', 500, 1300],
    ['10 Mart Ödeme (Nakit)', -1000, 300],
    ['11 Mart Satış T-0042', 4500, 4800],
    ['11 Mart Ödeme (Kart)', -4500, 300],
  ]);
  // Two separate reckonings have to meet here: the running balance over the collections, and what
  // the records themselves say is left, which is 500 - 200 on the one open job.
  expect(statementBalance(lines)).toBe(customerAccountTotals(books.jobs, books.quotes, true).remaining);
  expect(statementNote(books, formatTl)).toBe(
    'İptal edilen işe ve satışa alınan ödeme · 550 TL (bakiyeye girmez) · 100 TL iade edildi',
  );
  expect(overpaymentNote(books, 300)).toBeNull();
});

test('what somebody paid too much for one job is credit for the others, and is told', () => {
  // Both sides have to change: odenen on the job rises from 800 to 1000, and a collection of 200
  // is added. The job total stays 800, so 200 is too much.
  const generous = {
    ...books,
    jobs: books.jobs.map((one) => (one.id === 'bakim' ? { ...one, odenen: 1000 } : one)),
    collections: [...books.collections, paid(200, { isId: 'bakim', yontem: 'Havale', tarih: on('20') })],
  };
  // The lines give 300 - 200 = 100, while the open records still add up to 300; the note explains
  // that difference.
  const balance = statementBalance(buildStatementLines(generous));
  expect(balance).toBe(100);
  expect(overpaymentNote(generous, balance)?.replaceAll('\u00a0', ' ')).toBe(
    'Fazla ödenen 200 ₺ bakiyeden düşüldü; açık kayıtların kalanı 300 ₺.',
  );
});

test('the paper says the same, over as many pages as it takes', async () => {
  const business = user.read('u', { firmaAdi: 'Poyraz Klima', firmaTel: '5321234567' }, now);
  const ece = customer.read('ece', { ad: 'ece öz', tel: '5331112233' }, now);
  // Reads the text back out of the finished PDF, page by page, so the layout is tested along with
  // the figures.
  const print = async (printed: CustomerBooks) => {
    const lines = buildStatementLines(printed);
    const note = statementNote(printed, formatTl);
    return readPages(await buildCustomerStatementPdf({ customer: ece, business, lines, note, now }));
  };
  const [page] = await print(books);
  expect(page).toEqual(
    expect.arrayContaining([
      'Tarih: 30.12.2026',
      'Ece ÖZ',
      '0533 111 22 33',
      '10.03.2026 | Borç: Filtre | 500 TL | 1.300 TL',
      '10.03.2026 | Ödeme (Nakit) | 1.000 TL | 300 TL',
      'Güncel bakiye: 300 TL',
      'Sayfa 1/1 · Bu belge fatura yerine geçmez.',
    ]),
  );
  // The pieces of the page are joined first, since the note may be broken over more than one line.
  expect(page!.join(' ')).toContain('550 TL (bakiyeye girmez) · 100 TL iade edildi');

  // Sixty lines of 10 lira are more than one page holds, and they end at 600. The second page has
  // to open with the running heading, and the last one has to carry the balance.
  const many = Array.from({ length: 60 }, (_, index) => work(`${index}`, '05', { iscilik: 10 }));
  const pages = await print({ jobs: many, quotes: [], collections: [] });
  expect(pages[1]?.[0]).toBe('Poyraz Klima · Ece ÖZ · Hesap ekstresi');
  expect(pages.at(-1)).toContain('Güncel bakiye: 600 TL');
  // Without movements there is no table, but the balance is still stated.
  const [empty] = await print({ jobs: [], quotes: [], collections: [] });
  expect(empty).toContain('Güncel bakiye: 0 TL');

  // A debt is told with its date and amount, while a zero balance gets the other wording.
  const letter = { customer: ece, business, now };
  expect(balanceMessageText(300, letter)).toMatch(/^Sayın Ece ÖZ,\n30 Aralık 2026 itibarıyla .* 300\s₺/);
  expect(balanceMessageText(0, letter)).toContain('ödenmemiş tutar bulunmamaktadır');
});
