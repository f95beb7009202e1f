/*
 * Plays a business through its month end against a test cloud: salaries and commission are
 * written, sales change, payments are made and cancelled, and cash is offset. Afterwards it
 * compares the balance from the loaded totals, the one from the records, the monthly statements,
 * the earnings text and the cash expenses. The steps build on each other, so a changed sum or date
 * early on moves the figures expected at the end. Cloud writes are copied to the store that the
 * app's queries read, which lets both sides see the same data.
 */
import { firstValueFrom } from 'rxjs';
import { expect, test, vi } from 'vitest';
import { watchHeldCash } from '#/data/heldCash';
import { watchSalaries, watchStaffTransactionsForPeriod } from '#/data/payrollQueries';
import { repositoryOf, write } from '#/data/query.test.support';
import { momentAt } from '#/kit/text/calendar';
import { formatLira } from '#/kit/text/money';
import { sumOf } from '#/kit/text/numbers';
import { monthPeriodOf } from '#/kit/text/periods';
import { cancellationMarkFields } from '#/model/cancellation';
import { freeCash } from '#/model/cashCustody';
import { earningsBalance } from '#/model/earnings';
import type { UserRecord } from '#/model/user';
import type { Fields } from '#/model/writes';
import { staffEntryFields } from '#/payroll/actions/staffEntry';
import { loadStaffBalanceTotals } from '#/payroll/balance/loadStaffBalanceTotals';
import { localSummary } from '#/payroll/balance/staffRecords';
import { watchStaffRecords } from '#/payroll/balance/watchStaffRecords';
import { watchPayrollMonth } from '#/payroll/commission/watchPayrollMonth';
import { accountStatementForPeriod, buildAccountLines } from '#/payroll/ledger/accountLines';
import { changedCommissions, unpostedSalaries } from '#/payroll/list/payList';
import { staffPaymentWrites } from '#/payroll/payment/staffPaymentWrites';
import { isMonthEndPostingDue, payrollPostings } from '#/payroll/posting/payrollEntries';
import { payrollRowDetail, payrollRows } from '#/payroll/posting/payrollRows';
import { buildEarningsStatementText } from '#/payroll/technician/earningsStatement';
import { answerOffset } from '#cloud/functions/money/answerOffset';
import { buildBusiness } from '#cloud/local/demo/buildBusiness';
import { readableFields } from '#cloud/local/documents/plainValues';
import { openTestCloud } from '#cloud/local/functions/testCloud';

// Puts the queries on the in-memory support module that `write` fills, so the app code runs
// without a real database.
vi.mock('#/data/query', () => import('#/data/query.test.support'));

const paid = (ad: string, maas: number, more: Fields = {}) => ({ ad, maas, aktif: true, ...more });
/**
 * Both visits are Ali's and finished in November. The one on the 10th has no earning yet and gets
 * its 800 later.
 */
const visit = (day: number, hakedis: number) => ({
  atananUid: 'ali',
  tur: 'is',
  durum: 'tamam',
  zaman: momentAt(2026, 11, day, 10),
  hakedis,
});
/**
 * Ece's own rate of 2.25 goes before the 3 of the business: her sale of 100,000 brings a
 * commission of 2250. She has taken in 5000 in cash, of which 2000 were handed over and 1000 still
 * wait for approval.
 */
const built = buildBusiness({
  owner: 'patron',
  profile: { isletme: true, primKurali: { tur: 'toplam', oran: 3, hedef: 0 } },
  team: [
    { userName: 'su', name: 'Su Can', departments: ['muhasebe'] },
    { userName: 'ali', name: 'Ali Er', departments: ['usta'] },
    { userName: 'ece', name: 'Ece Ak', departments: ['satis'] },
    { userName: 'eda', name: 'Eda Öz', departments: ['depo'] },
    { userName: 'can', name: 'Can Işık', departments: ['ofis'] },
  ],
  documents: {
    'maaslar/ali': paid('Ali Er', 30_000, { sekil: 'maasIsBasi' }),
    'maaslar/ece': paid('Ece Ak', 20_000, { sekil: 'maasPrim', primOrani: 2.25 }),
    'maaslar/eda': paid('Eda Öz', 25_000),
    'maaslar/can': paid('Can Işık', 28_000),
    'randevular/a': visit(9, 1200),
    'randevular/b': visit(10, 0),
    'teklifler/s': {
      durum: 'kabul',
      hazirlayanUid: 'ece',
      iscilik: 100_000,
      sonucTarihi: momentAt(2026, 11, 20),
    },
    'nakitZimmet/t': { kisiUid: 'ece', tutar: 5000, tarih: momentAt(2026, 11, 20) },
    'nakitTeslimleri/1': {
      kisiUid: 'ece',
      tutar: 2000,
      alinanTutar: 2000,
      durum: 'onaylandi',
      tarih: momentAt(2026, 11, 21),
    },
    'nakitTeslimleri/2': { kisiUid: 'ece', tutar: 1000, durum: 'bekliyor', tarih: momentAt(2026, 11, 30) },
  },
});

test('after a month was written, paid and corrected, phone, server, papers and desk name the same sums', async () => {
  const cloud = await openTestCloud(built);
  // The phones' questions are answered behind the access rules, from what the cloud holds.
  write(built.writes);
  // Registered after the first data was written by hand above; from here on each commit is carried
  // over, and a document that is gone afterwards is deleted on the app's side as well.
  cloud.store.onCommit(({ changes }) =>
    write(
      changes.map(({ path, after }) =>
        after ? { path, set: readableFields(after.fields) } : { path, delete: true },
      ),
    ),
  );
  // Can begins on the first moment of December, right at the limit: he is owed no salary for
  // November.
  await cloud.write('', { path: 'users/patron', update: { 'ekip.can.tarih': momentAt(2026, 12, 1) } });
  // Not a constant, because the repository is opened anew near the end, after the team has
  // changed.
  let office = repositoryOf('su');
  const root = 'users/patron';
  const person = (uid: string) => ({ uid, name: office.business.ekip[uid]!.ad });
  const monthOf = async (month: number) => {
    const period = monthPeriodOf(momentAt(2026, month));
    const source = (await firstValueFrom(watchPayrollMonth(office, period)))!;
    const rows = payrollRows(office.business, source, period);
    // Keeps just the rows for which the person at the desk has something to post.
    return { period, rows: rows.filter((row) => isMonthEndPostingDue(office.person, row)) };
  };
  const forgotten = async (now: Date, month: string) => {
    const { records } = await firstValueFrom(watchStaffTransactionsForPeriod(office, month));
    const profiles = await firstValueFrom(watchSalaries(office));
    return unpostedSalaries(now, office.business, records, profiles).map(({ id }) => id);
  };

  // November is written: Can wasn't there yet. Then Eda, whose last month it was, is marked as gone.
  const now = momentAt(2026, 12, 3, 9);
  // Sorted because the order depends on how the profiles are read and isn't what is tested.
  expect((await forgotten(now, '2026-11')).sort()).toEqual(['ali', 'ece', 'eda']);
  const { rows, period } = await monthOf(11);
  const postings = payrollPostings(office.person, { rows, inputs: {}, period, taken: [], now });
  // All postings go out in one call, as the desk sends them, and through the cloud's rules for
  // "su".
  await cloud.write(
    'su',
    ...postings.map((one) => ({
      path: `${root}/personelHareketleri/${one.id}`,
      set: staffEntryFields(office, one.person, one.entry),
    })),
  );
  expect(await forgotten(now, '2026-11')).toEqual([]);

  // A sale that was entered late, and one that fell through after all, are missing in the commission.
  const isOutOfDate = async () => {
    // Reads the month afresh on every call, since each step in between changes sales or entries.
    const source = (await firstValueFrom(watchPayrollMonth(office, period)))!;
    const toldTo = (viewer: UserRecord) =>
      changedCommissions(viewer, office.business, source, period).map(({ uid }) => uid);
    // Nobody is sent to write his own pay.
    expect(toldTo({ ...office.person, id: 'ece' })).toEqual([]);
    return toldTo(office.person).includes('ece');
  };
  expect(await isOutOfDate()).toBe(false);
  const late = { durum: 'kabul', hazirlayanUid: 'ece', iscilik: 9000, sonucTarihi: momentAt(2026, 11, 30) };
  await cloud.write('', { path: `${root}/teklifler/g`, set: late });
  // With 9000 more in sales the 2250 that were written no longer fit.
  expect(await isOutOfDate()).toBe(true);
  // Taken back, it still has to be written anew.
  const written = `${root}/personelHareketleri/satisPrimi_ece_2026-11`;
  await cloud.write('', { path: written, update: { iptal: true } });
  // The sum would fit, but the entry is cancelled and the commission is still due.
  expect(await isOutOfDate()).toBe(true);
  await cloud.write('', { path: written, update: { iptal: false } });
  // With the late sale cancelled, the sales are back at 100,000 and the restored entry fits again.
  await cloud.write('', { path: `${root}/teklifler/g`, update: { durum: 'iptal' } });
  expect(await isOutOfDate()).toBe(false);
  // This sale stays cancelled. The entry of 2250 isn't touched, so it still counts in Ece's
  // balance below.
  await cloud.write('', { path: `${root}/teklifler/s`, update: { durum: 'iptal' } });
  expect(await isOutOfDate()).toBe(true);

  // Done after the November posting, so Eda's last salary is already in her account.
  await cloud.write('su', { path: `${root}/maaslar/eda`, merge: { aktif: false } });

  // Payments: one too many, and one dated into the next year. An older job gets its earning.
  let count = 0;
  const pay = async (uid: string, amount: number, date: Date, isAdvance = false) => {
    const payment = { isAdvance, amount, method: 'Havale', date, note: '' } as const;
    const writes = staffPaymentWrites(person(uid), payment, {
      repository: office,
      // The counter gives each entry and expense an id of its own that is the same in every run.
      newId: () => `o${++count}`,
      now,
    });
    await cloud.write('su', ...writes);
    // The entry's path comes first and the expense's second; the cancellation below depends on
    // that order.
    return writes.map(({ path }) => path);
  };
  await pay('eda', 25_000, now);
  const [entry, expense] = await pay('eda', 25_000, now);
  const mark = cancellationMarkFields('iki kez', office.actorName);
  // Entry and expense are cancelled together, or account and cash desk would differ. The entry
  // also needs its effect set to 0, because balances are summed from the effects.
  await cloud.write('su', { path: entry!, update: { ...mark, etki: 0 } }, { path: expense!, update: mark });
  await pay('ali', 31_200, now);
  // Dated after `now` and into the next year, so it tests that later lines are taken off the
  // closing balance of December.
  await pay('ali', 700, momentAt(2027, 1, 4, 12), true);
  await cloud.write('su', { path: `${root}/randevular/b`, update: { hakedis: 800 } });

  // Ece keeps all the cash that isn't on its way to the office.
  const { balances } = await firstValueFrom(watchHeldCash(office, 'ece'));
  // 5000 taken in, less 2000 handed over and 1000 on the way, leaves 2000.
  const free = freeCash(balances[0]!);
  // The request has no effect of its own; only Ece's approval takes the 2000 off what she is owed.
  const request = { tur: 'mahsup', tutar: free, etki: 0, tarih: now, onay: 'bekliyor' };
  const path = `${root}/personelHareketleri/m`;
  await cloud.write('su', { path, set: staffEntryFields(office, person('ece'), request) });
  await cloud.call(answerOffset, 'ece', { sahipUid: 'patron', hareketId: 'm', karar: 'onay' });

  // Ali's salary of 30,000 and first job of 1200 were paid off with 31,200, which leaves the later
  // 800 less the advance of 700. Eda's 25,000 were paid once, as the second payment is cancelled.
  const owed = { ali: 800 - 700, ece: 20_000 + 2250 - 2000, eda: 0, can: 0 };
  let paidOut = 0;
  for (const [uid, balance] of Object.entries(owed)) {
    // The desk and the person himself read through different rights and must still get the same
    // sums.
    for (const who of ['su', uid]) {
      const view = repositoryOf(who);
      const summary = (await loadStaffBalanceTotals(view, uid))!;
      const records = await firstValueFrom(watchStaffRecords(view, uid));
      // The totals that were loaded and those added up from the single records have to agree.
      expect(localSummary(records), uid).toEqual(summary);
      expect(earningsBalance(summary), uid).toBe(balance);

      // Each month begins with what the one before it left, up to the newest line.
      const lines = buildAccountLines(records, { isPaidByJob: true, canAnswer: true });
      let left = 0;
      // Month 13 is January 2027, where Ali's advance falls: his December closes at 800 and
      // January at 100.
      for (const month of [11, 12, 13]) {
        const paper = accountStatementForPeriod(lines, balance, monthPeriodOf(momentAt(2026, month)));
        expect(paper.opening, `${uid} ${month}`).toBe(left);
        // A month without lines has no last balance and passes on the one before it.
        left = paper.lines.at(-1)?.balance ?? left;
        expect(paper.closing).toBe(left);
      }
      expect(left).toBe(balance);
      const message = { sender: '', name: '', week: period, jobs: records.jobs, summary };
      expect(buildEarningsStatementText(message)).toContain(`Kalan alacağın ${formatLira(balance)}`);
      // Added for one of the two viewers only, or each payment would count twice.
      if (who === 'su') paidOut += summary.paid + summary.advances;
    }
  }
  // Eda's cancelled expense is left out here just as it is in her summary. The payments made above
  // that stand are 25,000, 31,200 and 700.
  const expenses = cloud.documentsIn(`${root}/kasa`).filter(({ gider, iptal }) => gider && !iptal);
  expect(sumOf(expenses, ({ tutar }) => tutar as number)).toBe(paidOut);

  // The next month has Can, and no longer Eda. Whoever came or was sent home is marked: a part may be due to him.
  await cloud.write('', { path: 'users/patron', update: { 'ekip.ece.durdu': true } });
  // Opened again after the change to Ece's team entry, which the rows below have to show.
  office = repositoryOf('su');
  expect((await monthOf(12)).rows.map((row) => [row.uid, payrollRowDetail(row)])).toEqual([
    ['ali', 'Teknik servis · Maaş + iş başı'],
    ['can', "Planlama / ofis · Maaşlı · 1 Aralık'ta başladı"],
    ['ece', 'Satış · Maaş + satış primi · girişi kapalı'],
  ]);
  // Nothing was posted for December. Ece is still among those missing although her sign-in is
  // stopped, while Eda is out because her profile is no longer active.
  expect((await forgotten(momentAt(2027, 1, 2), '2026-12')).sort()).toEqual(['ali', 'can', 'ece']);
});
