/*
 * Runs the payroll posting rules on one invented business, from stored records to the entries that
 * would be written. `rowsOf` turns a `Month` of extra records into payroll rows, and `post` feeds
 * these to `payrollPostings` and flattens id and entry into one object. The readers, `now` and
 * `period` are shared, so a test names just what differs from the plain month. Expected lists
 * depend on the rows being sorted by name: Ayşe comes before Meryem, and Meryem before Selin.
 */
import { expect, test } from 'vitest';
import { momentAt } from '#/kit/text/calendar';
import { monthPeriodOf } from '#/kit/text/periods';
import { commissionPayment, salaryPayment } from '#/model/olderPayments';
import { payProfile } from '#/model/payProfile';
import { quote } from '#/model/quote';
import { staffMovement } from '#/model/staffMovement';
import { user } from '#/model/user';
import type { Fields } from '#/model/writes';
import { type PayrollInput, payrollPostings, salaryNote } from '#/payroll/posting/payrollEntries';
import { hasUnpaidPayrollItem, payrollRows } from '#/payroll/posting/payrollRows';

/**
 * Posting happens two days into December for the whole of November, so the date of an entry can't
 * simply be the current moment.
 */
const now = momentAt(2026, 12, 3, 9);
const period = monthPeriodOf(momentAt(2026, 11, 1));
/**
 * Tuna's date is the first moment after November, so he counts as not yet begun. The others carry
 * no date and count as having been there before.
 */
const business = user.read(
  'patron',
  {
    isletme: true,
    primKurali: { tur: 'toplam', oran: 10 },
    ekip: {
      selin: { ad: 'Selin', departmanlar: ['satis'] },
      hasan: { ad: 'Hasan', departmanlar: ['usta'] },
      meryem: { ad: 'Meryem', departmanlar: ['muhasebe'] },
      yeni: { ad: 'Tuna', departmanlar: ['depo'], tarih: { toDate: () => momentAt(2026, 12, 1) } },
    },
  },
  now,
);
/**
 * Meryem is both on the payroll and the one who posts here, which the test about her own pay
 * needs.
 */
const accountant = user.read(
  'meryem',
  { rol: 'calisan', isletmeUid: 'patron', departmanlar: ['muhasebe'] },
  now,
);
/**
 * 30.000 is the salary of every profile unless `fields` replaces it.
 */
const profile = (id: string, fields: Fields) => payProfile.read(id, { maas: 30_000, ...fields }, now);
/**
 * The one sale of the month: 10 percent of 40.000 gives Selin a commission of 4.000.
 */
const sale = quote.read('t', { durum: 'kabul', hazirlayanUid: 'selin', iscilik: 40_000 }, now);

interface Month {
  entries?: Record<string, Fields>;
  olderSalaries?: Fields[];
  olderCommissions?: Fields[];
  /**
   * Goes into `farkTutar` of the same sale. With 4500 against a commission of 4.000, the proposed
   * commission falls to 0 and no entry is made.
   */
  differences?: number;
}

function rowsOf({ entries = {}, olderSalaries = [], olderCommissions = [], differences = 0 }: Month = {}) {
  const source = {
    accepted: [sale],
    changed: [{ ...sale, farkTutar: differences }],
    payments: olderCommissions.map((one) => commissionPayment.read('p', one, now)),
    entries: Object.entries(entries).map(([id, one]) =>
      staffMovement.read(id, { donem: '2026-11', ...one }, now),
    ),
    olderSalaries: olderSalaries.map((one) => salaryPayment.read('o', { donem: '2026-11', ...one }, now)),
    profiles: [
      profile('selin', { sekil: 'maasPrim' }),
      profile('hasan', { sekil: 'isBasi' }),
      profile('meryem', {}),
      profile('k_cay', { ad: 'Ayşe' }),
      profile('eski', { ad: 'Bora' }),
      profile('yeni', {}),
      profile('k_yeni', { ad: 'Zeki', tarih: { toDate: () => momentAt(2026, 12, 1) } }),
    ],
  };
  return payrollRows(business, source, period);
}

/**
 * The keys of `entries` double as the taken ids, so cancelled entries block their names here as
 * well.
 */
function post(month: Month = {}, inputs: Record<string, PayrollInput> = {}, person = business) {
  const taken = Object.keys(month.entries ?? {});
  return payrollPostings(person, { rows: rowsOf(month), inputs, period, taken, now }).map(
    ({ id, entry }) => ({ id, ...entry }),
  );
}

test('everybody with something to get is written once, on the last minute of the past month', () => {
  // Hasan has neither a salary nor a commission and gets no row, Bora has left, and Tuna and Zeki
  // begin in December. That leaves three salaries and one commission.
  const posted = post();
  expect(posted.map(({ id, tutar }) => [id, tutar])).toEqual([
    ['maas_k_cay_2026-11', 30_000],
    ['maas_meryem_2026-11', 30_000],
    ['maas_selin_2026-11', 30_000],
    ['satisPrimi_selin_2026-11', 4000],
  ]);
  for (const { donem, tarih } of posted)
    expect([donem, tarih]).toEqual(['2026-11', momentAt(2026, 11, 30, 23, 59)]);

  // Her salary stands there already, her commission doesn't.
  const half = { 'maas_selin_2026-11': { tur: 'maas', kisiUid: 'selin', tutar: 30_000 } };
  expect(post({ entries: half }).map(({ id }) => id)).toEqual(
    posted.map(({ id }) => id).filter((id) => !(id in half)),
  );

  // The uid is cut back out of the id. As a uid may contain an underscore, the middle parts are
  // joined again: `maas_k_cay_2026-11` gives `k_cay`.
  const written = Object.fromEntries(
    posted.map(({ id, tur, tutar }) => [id, { tur, tutar, kisiUid: id.split('_').slice(1, -1).join('_') }]),
  );
  expect(post({ entries: written })).toEqual([]);
  // An unpaid salary and one that is due by itself are different things: the two newcomers still
  // have an open row, though nothing is posted for them unasked.
  const open = rowsOf({ entries: written }).filter(hasUnpaidPayrollItem);
  expect(open.map(({ uid }) => uid)).toEqual(['yeni', 'k_yeni']);
});

test('a cancelled salary is due again, under a name of its own', () => {
  const cancelled = { tur: 'maas', kisiUid: 'k_cay', iptal: true };
  // Both names stay taken although neither entry counts as a salary, so the next free number is 3.
  const entries = { 'maas_k_cay_2026-11': cancelled, 'maas_k_cay_2026-11_2': cancelled };
  expect(post({ entries })[0]?.id).toBe('maas_k_cay_2026-11_3');
});

test('what older payments covered is not owed again', () => {
  // Just the first payment counts: the second is cancelled and the third belongs to October. The
  // entry keeps the full 30.000 as its amount, while its effect on the account is 30.000 - 10.000
  // = 20.000.
  const olderSalaries = [
    { kisiId: 'k_cay', tutar: 10_000 },
    { kisiId: 'k_cay', tutar: 500, iptal: true },
    { kisiId: 'k_cay', tutar: 700, donem: '2026-10' },
  ];
  const [ayse, meryem] = post({ olderSalaries });
  expect(ayse).toMatchObject({ tutar: 30_000, etki: 20_000, eskiOdenen: 10_000 });
  expect(meryem).toMatchObject({ tutar: 30_000, etki: 30_000 });
  // One older commission payment closes the commission of that person as a whole, whatever its
  // amount. A payment to somebody else leaves Selin's open.
  const commissionsBeside = (satisciUid: string) =>
    post({ olderCommissions: [{ satisciUid, tutar: 4000 }] }).filter(({ tur }) => tur === 'satisPrimi');
  expect(commissionsBeside('selin')).toEqual([]);
  expect(commissionsBeside('can')).toMatchObject([{ id: 'satisPrimi_selin_2026-11', tutar: 4000 }]);
  // He owes the business more than he has earned.
  expect(post({ differences: 4500 }).filter(({ tur }) => tur === 'satisPrimi')).toEqual([]);
});

test('changes by hand say what they replaced; whoever is left out gets nothing', () => {
  const posted = post(
    {},
    {
      k_cay: { salary: '28.500' },
      meryem: { isSelected: false },
      selin: { salary: '', commission: '3.000', note: 'x' },
    },
  );
  // Salary entries explain themselves in `aciklama`, commission entries in `dokum`. Selin's
  // cleared salary counts as typed and isn't replaced by the proposal, so her note, which belongs
  // to the salary, goes with it.
  expect(posted.map(({ aciklama, dokum }) => (aciklama ?? dokum)?.replaceAll('\u00a0', ' '))).toEqual([
    '30.000 ₺ yerine',
    '40.000 ₺ satış · %10 · toplam satıştan · hesaplanan 4.000 ₺',
  ]);
});

test.each(['eski', 'yeni', 'k_yeni'])(
  '%s, gone by then or not yet there, gets a salary only when he is ticked',
  (uid) => {
    // The last commission of somebody who has left brings no salary with it.
    const month = { entries: { x: { tur: 'satisPrimi', kisiUid: 'eski', tutar: 900 } } };
    const paid = (inputs?: Record<string, PayrollInput>) => post(month, inputs).map(({ id }) => id);
    expect(paid()).not.toContain(`maas_${uid}_2026-11`);
    expect(paid({ [uid]: { isSelected: true } })).toContain(`maas_${uid}_2026-11`);
  },
);

test('an accountant writes no pay of his own, even when it is ticked', () => {
  // What remains is Ayşe's salary and both entries for Selin. The tick can't help, because the
  // right to pay is checked before it.
  const ids = post({}, { meryem: { isSelected: true } }, accountant).map(({ id }) => id);
  expect(ids).toHaveLength(3);
  expect(ids).not.toContain('maas_meryem_2026-11');
});

test('a salary that was raised since stands beside what the month before brought', () => {
  const note = (typed: string, olderSalaryPaid = 0, tutar = 40_000) =>
    salaryNote({ salary: 52_000, olderSalaryPaid }, typed, { donem: '2026-11', tutar }).replaceAll(
      '\u00a0',
      ' ',
    );
  // Typing the agreed 52.000 leaves just the remark on the former month, and that one vanishes as
  // well when the former month already brought 52.000.
  expect([note('52.000'), note('52.000', 0, 52_000)]).toEqual(['Kasım 2026: 40.000 ₺ yazıldı', '']);
  expect(note('40.000', 10_000)).toMatch(
    /^Tanımdaki 52.000 ₺ · Kasım 2026: 40.000 ₺ yazıldı · 10.000 ₺ eski/,
  );
});
