/*
 * Checks the account from its records to the printed statement. One set of records, with its
 * balance and lines, is built at the top and shared by the tests, so a changed amount there moves
 * the expected numbers in several of them. The tests follow the running balances, the monthly
 * figures, the wording of entries, the choice of periods and the text of the PDF.
 */
import { expect, test } from 'vitest';
import { momentAt } from '#/kit/text/calendar';
import { monthPeriodOf } from '#/kit/text/periods';
import { appointment } from '#/model/appointment';
import { earningsBalance } from '#/model/earnings';
import { technicianPayment } from '#/model/olderPayments';
import { now, plain } from '#/model/samples.test.support';
import { staffMovement } from '#/model/staffMovement';
import { user } from '#/model/user';
import type { Fields } from '#/model/writes';
import { accountLineDetail, staffEntryLabel } from '#/payroll/actions/staffEntryTexts';
import { earningJobs, localSummary, type StaffRecords } from '#/payroll/balance/staffRecords';
import {
  accountStatementForPeriod,
  buildAccountLines,
  monthFigures,
  withRunningBalances,
} from '#/payroll/ledger/accountLines';
import { buildStaffAccountStatementPdf } from '#/payroll/statement/buildStaffAccountStatementPdf';
import { periodOfDays, statementPeriodChoices } from '#/payroll/statement/statementPeriods';
import { readPages } from '#e2e/documents/readPages';

/**
 * Has the toDate method of a stored timestamp, which is the form the read functions are given
 * here. The hour is 9, so no moment falls on the edge of a day.
 */
const on = (month: number, day: number) => ({ toDate: () => momentAt(2026, month, day, 9) });
let ids = 0;
/**
 * Money handed out lowers the balance, so avans and odeme get a negative etki and other kinds a
 * positive one. The spread comes last and can override it, as the opening balance of 1000 does
 * with −1000.
 */
const entry = (tur: string, tutar: number, month: number, day: number, more: Fields = {}) =>
  staffMovement.read(
    `${ids++}`,
    {
      tur,
      tutar,
      etki: ['avans', 'odeme'].includes(tur) ? -tutar : tutar,
      tarih: on(month, day),
      giren: 'Hülya Er',
      ...more,
    },
    now,
  );
const job = (month: number, day: number, more: Fields) =>
  appointment.read(
    `${ids++}`,
    { durum: 'tamam', tur: 'is', zaman: on(month, day), musteriAd: 'Ece Öz', ...more },
    now,
  );

/**
 * Entries and jobs are written newest first. The set mixes lines that count with ones that are
 * listed at no effect: a cancelled payment, a set-off still waiting and a job without an earning.
 */
const records: StaffRecords = {
  entries: [
    entry('odeme', 900, 12, 20, { etki: 0, iptal: true, iptalSebep: 'iki kez' }),
    entry('mahsup', 500, 12, 12, { etki: 0, onay: 'bekliyor' }),
    entry('avans', 2000, 12, 10, { yontem: 'Elden' }),
    entry('maas', 30_000, 12, 1, { donem: '2026-11', eskiOdenen: 5000, etki: 25_000 }),
    entry('acilis', 1000, 11, 1, { etki: -1000 }),
  ],
  jobs: [
    job(12, 15, { hakedis: 400, hakedisKalem: 'Klima bakımı' }),
    job(12, 14, {}),
    // Paid on its own, and a survey: neither is in the account.
    job(12, 13, { hakedis: 300, hakedisOdeme: on(12, 14) }),
    job(12, 13, { hakedis: 100, tur: 'kesif' }),
  ],
  payments: [technicianPayment.read('u', { tutar: 600, tarih: on(11, 5), yazan: 'Hülya' }, now)],
  listedSince: undefined,
};
const balance = earningsBalance(localSummary(records));
const asked = { isPaidByJob: true, canAnswer: true };
const lines = buildAccountLines(records, asked);

test('every line changes the balance by what it says, from the oldest to what is owed today', () => {
  // This makes 21,800. The cancelled 900, the waiting 500 and the jobs with 300 and 100 are not in
  // the sum.
  expect(balance).toBe(25_000 + 400 - 1000 - 2000 - 600);
  const told = withRunningBalances(lines, balance).map(({ line, balance: after }) => [
    line.title,
    line.effect,
    after,
  ]);
  // Read downwards, each balance is the one above it less that line's effect: 21,800 − 400 =
  // 21,400, then 21,400 + 2000 = 23,400, then 23,400 − 25,000 = −1600. The last line leaves −1000
  // after an effect of −1000, so the account began at 0.
  expect(told).toEqual([
    ['Ödeme', 0, 21_800],
    ['İş başı · Klima bakımı', 400, 21_800],
    ['İş başı', 0, 21_400],
    ['Üzerindeki nakitten mahsup', 0, 21_400],
    ['Avans', -2000, 21_400],
    ['Kasım 2026 maaşı', 25_000, 23_400],
    ['Ödeme', -600, -1600],
    ['Açılış bakiyesi', -1000, -1000],
  ]);
  // An unknown balance leaves the lines in place but gives them no balance.
  expect(withRunningBalances(lines, undefined)[0]!.balance).toBeUndefined();
  const month = (date: Date) => monthFigures(lines, balance, monthPeriodOf(date));
  // Earned is 25,000 salary and 400 for the job; paid is the advance alone, as the cancelled
  // payment has no effect.
  expect(month(now)).toEqual({ opening: -1600, earned: 25_400, paid: 2000, closing: 21_800 });
  // A negative opening balance counts as paid: 1000 and the older payment of 600 make 1600.
  expect(month(momentAt(2026, 11, 8))).toEqual({ opening: 0, earned: 0, paid: 1600, closing: -1600 });
});

test('whoever has a salary is not told that the office forgot his jobs; what he once earned by them stays', () => {
  const salaried = { ...records, jobs: earningJobs(records.jobs, false) };
  // Only the count of jobs without an earning drops to 0; the 400 earned earlier stays in the
  // sums, and the balance with it.
  expect(localSummary(salaried)).toEqual({ ...localSummary(records), jobsWithoutEarning: 0 });
});

test('an entry says what it is and what its member answered', () => {
  const told = (tur: string, more: Fields, canAnswer = true) =>
    plain(accountLineDetail(entry(tur, 500, 12, 10, more), canAnswer));
  const paid = { yontem: 'Elden', aciklama: 'kasım', onay: 'bekliyor' };
  expect(told('odeme', paid)).toBe('Elden · kasım · çalışanın "Aldım" demesi bekleniyor · Hülya Er');
  // When the member can't answer, the words about waiting for him are left out.
  expect(told('odeme', paid, false)).toBe('Elden · kasım · Hülya Er');
  expect(told('avans', { onay: 'itiraz', onayTarihi: on(12, 11), onayNotu: '300 aldım' })).toBe(
    'çalışan almadığını bildirdi 11 Aralık: 300 aldım · Hülya Er',
  );
  expect(told('mahsup', { onay: 'reddedildi' })).toBe('çalışan onaylamadı · Hülya Er');
  // The description of a bonus is missing here because its label, tested below, already carries
  // it.
  expect(told('prim', { aciklama: 'İkramiye' })).toBe('Hülya Er');
  expect(told('maas', { eskiOdenen: 1500 })).toBe('1.500 ₺ eski kayıtla ödendi · Hülya Er');
  expect(staffEntryLabel(entry('prim', 1, 1, 1, { aciklama: 'İkramiye' }))).toBe('Prim · İkramiye');
  // There is no month 13, so the key is shown as it stands.
  expect(staffEntryLabel(entry('satisPrimi', 1, 1, 1, { donem: '2026-13' }))).toBe('2026-13 satış primi');
});

test('a statement offers the month on screen, and covers both days of a range', () => {
  const offered = (month: Date) => statementPeriodChoices(month, now).map(({ choice }) => choice);
  expect(offered(momentAt(2026, 12))).toEqual(['Bu ay', 'Geçen ay', 'Bu yıl']);
  // The months already offered as this or last month are not repeated; September is neither, so it
  // is added by name.
  expect(offered(momentAt(2026, 9))).toEqual(['Bu ay', 'Geçen ay', 'Eylül 2026', 'Bu yıl']);
  const day = periodOfDays(momentAt(2026, 12, 10), momentAt(2026, 12, 10));
  expect(day.label).toBe('10.12.2026 – 10.12.2026');
  // Both ends are the same day, and the advance entered at 9 on 10 December must still be found. A
  // range that stopped where its last day begins would miss it.
  expect(accountStatementForPeriod(lines, balance, day).lines).toHaveLength(1);
});

test('the paper runs from the opening balance to the closing one', async () => {
  const period = { ...monthPeriodOf(now), label: 'Aralık 2026' };
  // Returns the text of all pages as one flat list, so the checks don't depend on where a page
  // breaks.
  const print = async (of: StaffRecords, owed: number) =>
    (
      await readPages(
        await buildStaffAccountStatementPdf({
          member: {
            name: 'Hasan Çelik',
            departments: 'Teknik servis',
            pay: 'Maaşlı · aylık net maaş 30.000\u00a0₺',
          },
          business: user.read('patron', { firmaAdi: 'Poyraz Klima' }, now),
          period,
          statement: accountStatementForPeriod(buildAccountLines(of, asked), owed, period),
          now,
        }),
      )
    ).flat();
  const page = await print(records, balance);
  // The carried balance of −1600 and the 21,400 after the advance are the same numbers as in the
  // tests of the lines and months above.
  expect(page).toEqual(
    expect.arrayContaining([
      'Düzenlenme: 30.12.2026',
      '01.12.2026 | Devreden bakiye | -1.600 TL',
      '10.12.2026 | Avans · Elden · Hülya Er | 2.000 TL | 21.400 TL',
      'Dönem toplamı | 25.400 TL | 2.000 TL',
      'DÖNEM SONU · ÇALIŞANIN ALACAĞI',
    ]),
  );
  const text = page.join('\n');
  expect(text).toContain('aylık net maaş 30.000 TL');
  expect(text).toContain('5.000 TL eski kayıtla');
  // The paper writes TL throughout, even in the pay text that was passed in with the lira sign and
  // a non-breaking space.
  expect(text).not.toContain('₺');

  // With no movements at all the statement still prints, and the negative balance alone changes
  // the closing heading to overpayment.
  const nothing = await print({ entries: [], jobs: [], payments: [], listedSince: undefined }, -250);
  expect(nothing).toContain('DÖNEM SONU · FAZLA ÖDEME');
  expect(nothing).toContain('Dönem toplamı | 0 TL | 0 TL');
});
