/*
 * Plays ten days of a small business through the real write functions and checks that corrections
 * made after a cash count are neither lost nor counted twice. Every step changes two things:
 * money, which is what truly lies in drawer and bank, and the books. Each evening's count compares
 * them and moves the clock to the next morning, so the order of the steps is part of the test. At
 * the end debts, profit and the accountant's workbook must lead to the same sum as the desk.
 */
import { firstValueFrom } from 'rxjs';
import { expect, onTestFinished, test, vi } from 'vitest';
import { cashCountWrites, reckonDesk } from '#/cash/desk/cashCount';
import { typedCashMovement } from '#/cash/desk/cashEntryForm';
import { jobPaymentWrites } from '#/cash/payment/jobPaymentWrites';
import { watchCashDeskOpening, watchCashSinceCount } from '#/data/cashQueries';
import { loadPeriodReportData } from '#/data/monthForAccountant';
import { newId } from '#/data/query';
import { repositoryOf, write } from '#/data/query.test.support';
import { momentAt } from '#/kit/text/calendar';
import { monthPeriodOf } from '#/kit/text/periods';
import { cancellationMarkFields } from '#/model/cancellation';
import { cashDeskOpeningToMap, startOfDeskBook } from '#/model/cashMovement';
import { job, jobBalanceDue } from '#/model/job';
import { staffPaymentWrites } from '#/payroll/payment/staffPaymentWrites';
import { accountantWorkbookSheets } from '#/reports/accountant/accountantWorkbookSheets';
import { computeProfitFigures } from '#/reports/month/computeProfitFigures';
import { cancelCollection } from '#cloud/functions/money/cancelCollection';
import { buildBusiness } from '#cloud/local/demo/buildBusiness';
import { readableFields } from '#cloud/local/documents/plainValues';
import { openTestCloud } from '#cloud/local/functions/testCloud';

// Vitest lifts this above the imports, so the modules under test read from the in-memory store as
// well.
vi.mock('#/data/query', () => import('#/data/query.test.support'));

const december = (day: number, hour = 10) => momentAt(2026, 12, day, hour);
/**
 * A job of 1 December with nothing paid yet, so what is owed equals the labour.
 */
const work = (musteriAd: string, iscilik: number) => ({
  musteriAd,
  tarih: december(1),
  islemler: ['Montaj'],
  iscilik,
  odenen: 0,
  kalan: iscilik,
});
/**
 * Starts with 100.000 in the desk on the evening of 30 November and two open jobs worth 45.000
 * together.
 */
const built = buildBusiness({
  owner: 'patron',
  profile: { isletme: true },
  team: [
    { userName: 'su', name: 'Su Can', departments: ['muhasebe'] },
    { userName: 'ali', name: 'Ali Er', departments: ['usta'] },
  ],
  documents: {
    'kasaTanimlari/acilis': cashDeskOpeningToMap({ tutar: 100_000, tarih: momentAt(2026, 11, 30, 18) }),
    'isler/nazli': work('Nazlı Ak', 20_000),
    'isler/kaan': work('Kaan Er', 25_000),
  },
});

test('what is put right after a count is missed by none, and desk, debts, profit and workbook agree', async () => {
  // Only Date is faked; real timers keep running, so asynchronous code that waits on them isn't
  // held up.
  vi.useFakeTimers({ toFake: ['Date'], now: december(1) });
  // Registered at once, so the real clock returns even when an expectation fails.
  onTestFinished(() => void vi.useRealTimers());
  const cloud = await openTestCloud(built);
  write(built.writes);
  // Writes go to the test cloud and client queries read the mocked store. Copying every commit
  // across lets a count see what was just written; the starting documents were written by hand
  // above, before this listener existed.
  cloud.store.onCommit(({ changes }) =>
    write(
      changes.map(({ path, after }) =>
        after ? { path, set: readableFields(after.fields) } : { path, delete: true },
      ),
    ),
  );
  const office = repositoryOf('su');
  // A function, so that each write gets the moment at which it is made and not that of the start.
  const writing = () => ({ repository: office, newId, now: new Date() });

  /** In the drawer and in the bank. */
  let money = 100_000;
  /** What the evening's count finds too much, or too little. */
  async function count(day: number): Promise<number> {
    // The count is at 18:00, so whatever is dated 10:00 or 12:00 of the same day lies before it.
    vi.setSystemTime(december(day, 18));
    const opening = (await firstValueFrom(watchCashDeskOpening(office)))!;
    const book = await firstValueFrom(watchCashSinceCount(office, startOfDeskBook(opening)));
    const desk = reckonDesk(opening, book, new Date());
    // The counted money is written together with the desk as reckoned, and becomes part of what
    // the next count reads.
    await cloud.write('su', ...cashCountWrites(office, desk, money, new Date()));
    // Later steps happen at 10:00 the next morning, after the count.
    vi.setSystemTime(december(day + 1));
    // Negative when money is missing, positive when there is more than the books say.
    return money - desk.expected;
  }
  // Read afresh from the cloud each time, since payments and cancellations change the job.
  const jobOf = (id: string) => job.read(id, cloud.stored(`users/patron/isler/${id}`)!, new Date());
  async function take(id: string, amount: number): Promise<string> {
    const payment = { method: 'Havale', customerName: jobOf(id).musteriAd, dayForRest: () => null } as const;
    const writes = jobPaymentWrites([{ job: jobOf(id), amount }], payment, writing());
    await cloud.write('su', ...writes);
    // Relies on the first write being the collection itself: the last part of its path is the id
    // that cancelPayment needs.
    return writes[0]!.path.split('/').at(-1)!;
  }
  const cancelPayment = (tahsilatId: string) =>
    cloud.call(cancelCollection, 'su', { tahsilatId, sebep: 'Yanlış' });
  // The day on the bill is given apart from the moment of writing, which is what the later
  // corrections depend on.
  async function spend(tutar: number, kategori: string, day: Date): Promise<string> {
    const path = office.path('kasa', newId());
    const entry = { gider: true, tutar, kategori, aciklama: '', day };
    await cloud.write('su', { path, set: typedCashMovement(entry, new Date()) });
    return path;
  }
  const mark = cancellationMarkFields('Yanlış', office.actorName);
  const cancel = (...paths: string[]) =>
    cloud.write('su', ...paths.map((path) => ({ path, update: { ...mark } })));
  async function payAli(date: Date): Promise<string[]> {
    const payment = { isAdvance: false, amount: 15_000, method: 'Havale', date, note: '' } as const;
    const writes = staffPaymentWrites({ uid: 'ali', name: 'Ali Er' }, payment, writing());
    await cloud.write('su', ...writes);
    // All paths are returned because cancelling a wage has to mark every document it wrote.
    return writes.map(({ path }) => path);
  }
  expect(await count(1)).toBe(0);

  // Nazlı's money was entered on Kaan.
  money += 20_000;
  const wrong = await take('kaan', 20_000);
  expect(await count(2)).toBe(0);
  // The money itself stays at 120.000: cancelling on Kaan and entering on Nazlı must even out,
  // although the first entry was already counted.
  await cancelPayment(wrong);
  await take('nazli', 20_000);
  expect(await count(3)).toBe(0);

  // Kaan says that he has sent 5.000: whoever counts adds it to the bank's money. It never comes.
  money += 5000;
  const promised = await take('kaan', 5000);
  const bill = await spend(800, 'Yakıt', new Date());
  money -= 800;
  // The promised 5.000 is in both money and books, so this count finds nothing: 120.000 + 5.000 -
  // 800 = 124.200.
  expect(await count(4)).toBe(0);
  await cancelPayment(promised);
  // Leaves money in the same step as the cancellation leaves the books, down to 119.200.
  money -= 5000;
  // The electricity was booked as fuel; the fuel that is paid today is entered with the day on its bill.
  await cancel(bill);
  // Dated before the count of the 4th but written after it. Sorting by date alone would take it as
  // already counted.
  await spend(800, 'Fatura', december(4));
  // Lies even before the desk's opening and in another month, yet it is paid from today's money,
  // which falls to 118.500.
  await spend(700, 'Yakıt', momentAt(2026, 11, 30));
  money -= 700;
  expect(await count(5)).toBe(0);

  // A wage is written twice over, the second time with its day.
  const wage = await payAli(new Date());
  money -= 15_000;
  expect(await count(6)).toBe(0);
  await cancel(...wage);
  // Dated noon on the 6th, before that evening's count, and written on the 7th. The wage may lower
  // the desk just once, to 103.500.
  await payAli(december(6, 12));
  expect(await count(7)).toBe(0);

  // A taxi that nobody wrote: its receipt turns up the day after. The next count evens it out, and the owner takes back
  // what both had found.
  money -= 250;
  // 103.250 is there and 103.500 was expected. The count books this difference itself.
  expect(await count(8)).toBe(-250);
  await spend(250, 'Diğer', december(8));
  // The receipt takes off another 250 for the same taxi: 103.000 is expected, 103.250 is there.
  expect(await count(9)).toBe(250);
  const entries = cloud.store.query({ parent: 'users/patron', query: { from: [{ collectionId: 'kasa' }] } });
  // Differences booked by a count are known by the start of their id.
  const differences = entries.map(({ path }) => path).filter((path) => path.includes('/sayim_'));
  await cancel(...differences);
  // The other counts found nothing and must not have left an entry.
  expect(differences).toHaveLength(2);
  // -250 and +250 cancel out, so taking both back leaves the receipt as the one record of the
  // taxi.
  expect(await count(10)).toBe(0);

  // Nazlı has paid in full; both payments on Kaan were cancelled, so he owes the whole 25.000
  // again.
  expect([jobOf('nazli'), jobOf('kaan')].map(jobBalanceDue)).toEqual([0, 25_000]);
  const monthOf = async (month: number) => {
    const { start, end, label } = monthPeriodOf(momentAt(2026, month));
    const books = await loadPeriodReportData(office, start, end);
    // Cancelled entries are taken out for the profit, whereas the workbook below gets the books
    // with them and has to leave them out of its sums itself.
    const valid = {
      ...books,
      collections: books.collections.filter(({ iptal }) => !iptal),
      movements: books.movements.filter(({ iptal }) => !iptal),
    };
    const costs = { seesCosts: true, business: office.business, summaries: new Map(), stockCards: [] };
    const { profit } = computeProfitFigures(
      { start, end, label },
      { ...valid, acceptedSales: [], jobCosts: new Map() },
      costs,
    );
    const sheets = accountantWorkbookSheets({ month: books, customers: [], business: office.business });
    const sums = new Map(sheets.get('Özet')!.map(([name, sum]) => [name, Number(sum)]));
    // What the month did to the desk, from the totals an accountant sees.
    const moved = sums.get('Tahsilat toplamı')! + sums.get('Kasa gelirleri')! - sums.get('Kasa giderleri')!;
    return { profit, moved, sheets };
  };
  const [last, present] = [await monthOf(11), await monthOf(12)];
  // The fuel counts in November by its bill. December has 45.000 of labour less 800, 15.000 and
  // 250, which is 28.950; unpaid work counts as well.
  expect([last.profit, present.profit]).toEqual([-700, 45_000 - 800 - 15_000 - 250]);
  // 100.000 - 700 + 3.950 = 103.250, where December's 3.950 is Nazlı's 20.000 less the three
  // expenses.
  expect(100_000 + last.moved + present.moved).toBe(money);
  // The row stands under the bill's day in November and says that it was written on 5 December,
  // which explains why the earlier counts didn't have it.
  expect(last.sheets.get('Kasa')![1]).toEqual([
    momentAt(2026, 11, 30),
    'Gider',
    'Yakıt',
    '05.12.2026 günü yazıldı',
    700,
  ]);
});
