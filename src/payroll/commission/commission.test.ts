/*
 * Follows a commission from the bare rule, through a salesperson's month, to the entry written in
 * his account, and checks who gets a card at all. The tests build quotes with `sale` and fill in
 * only the lists they need on top of `nothing`. Everything is computed from plain records, without
 * a repository or a screen.
 */
import { expect, test } from 'vitest';
import { momentAt } from '#/kit/text/calendar';
import { commissionAmount } from '#/model/commissionRule';
import { commissionPayment } from '#/model/olderPayments';
import { payProfile } from '#/model/payProfile';
import { quote } from '#/model/quote';
import { plain } from '#/model/samples.test.support';
import { type CommissionRule, user } from '#/model/user';
import type { Fields } from '#/model/writes';
import { commissionSalespeople } from '#/payroll/commission/commissionSalespeople';
import { commissionEntry, haveSalesChanged } from '#/payroll/commission/monthEntry';
import {
  commissionFigures,
  commissionSummaryLine,
  salespersonMonth,
} from '#/payroll/commission/salespersonMonth';

const now = momentAt(2026, 12, 20, 10);
/**
 * `fields` is spread last, so a test can replace the seller or the status; otherwise it is an
 * accepted quote of Selin's.
 */
const sale = (fields: Fields) =>
  quote.read('t', { durum: 'kabul', hazirlayanUid: 'selin', yapan: 'Selin', ...fields }, now);
const nothing = { accepted: [], changed: [], payments: [], profiles: [] };

// The results are whole lira: 2.5% of 1234 is 30.85 and becomes 31. With a target only the part
// above it earns: 12,000 × 3% = 360, nothing at exactly 50,000, and 17 × 3% = 0.51 becomes 1.
test.each<[CommissionRule, number, number]>([
  [{ tur: 'toplam', oran: 2.5, hedef: 0 }, 1234, 31],
  [{ tur: 'hedefUstu', oran: 3, hedef: 50_000 }, 62_000, 360],
  [{ tur: 'hedefUstu', oran: 3, hedef: 50_000 }, 50_000, 0],
  [{ tur: 'hedefUstu', oran: 3, hedef: 50_000 }, 50_017, 1],
  [{ tur: 'hedefUstu', oran: 0, hedef: 50_000 }, 90_000, 0],
])('%o makes of sales of %i ₺ a commission of %i ₺', (rule, sales, commission) => {
  expect(commissionAmount(rule, sales)).toBe(commission);
});

test('a month has only his own sales, at his own rate, less what went wrong', () => {
  // Sales come to 62,000 − 2000 = 60,000: Can's quote is left out, and the one whose discount
  // exceeds its labour adds 0 instead of −400. Of the differences only 1500 stays, as one sale was
  // cancelled and another is Can's.
  const month = salespersonMonth(
    { uid: 'selin', name: 'Selin' },
    {
      ...nothing,
      accepted: [
        sale({ iscilik: 62_000, indirim: 2000 }),
        sale({ iscilik: 9000, hazirlayanUid: 'can' }),
        sale({ iscilik: 500, indirim: 900 }),
      ],
      changed: [
        sale({ farkTutar: 1500 }),
        sale({ farkTutar: 700, durum: 'iptal' }),
        sale({ farkTutar: 300, hazirlayanUid: 'can' }),
      ],
      profiles: [payProfile.read('selin', { primOrani: 2.25 }, now)],
    },
    { tur: 'toplam', oran: 5, hedef: 0 },
  );
  // His own 2.25% replaces the 5% but keeps the rule's kind: 60,000 × 2.25% = 1350, and 1350 −
  // 1500 leaves him owing 150.
  expect(commissionFigures(month)).toEqual({
    sales: 60_000,
    commission: 1350,
    differences: 1500,
    payable: -150,
  });
  expect(plain(commissionSummaryLine(month))).toBe('60.000 ₺ satış · %2,25 · toplam satıştan · fark 1.500 ₺');
});

test('a written commission is out of date once its sales or differences are others, not when the rule is', () => {
  const monthOf = (sales: number, differences: number, oran = 3) =>
    salespersonMonth(
      { uid: 'selin', name: 'Selin' },
      { ...nothing, accepted: [sale({ iscilik: sales })], changed: [sale({ farkTutar: differences })] },
      { tur: 'hedefUstu', oran, hedef: 1000 },
    );
  // Sales of 100,000 are 99,000 above the target, which earns 2970 at 3%; less the difference of
  // 700 that is 2270.
  const month = monthOf(100_000, 700);
  const when = { donem: '2026-12', tarih: now };
  // 2270 is the computed amount, while 2000 makes the entry add a "hesaplanan" part to its
  // breakdown. That extra part must not count as a change in sales.
  for (const { dokum = '' } of [commissionEntry(month, 2270, when), commissionEntry(month, 2000, when)]) {
    const isOutOfDate = (later: typeof month) => haveSalesChanged({ dokum }, later);
    // A rate of 4 alters only the rule in the middle of the breakdown, which the comparison leaves
    // out.
    expect([month, monthOf(100_000, 700, 4)].map(isOutOfDate)).toEqual([false, false]);
    // More sales, no sales, a difference that vanished and one that grew. With a difference of 0
    // the "fark" part is missing altogether, which counts as a change too.
    const others = [monthOf(300_000, 700), monthOf(0, 700), monthOf(100_000, 0), monthOf(100_000, 900)];
    expect(others.map(isOutOfDate)).toEqual([true, true, true, true]);
  }
  // Older entries have no breakdown to compare.
  expect(haveSalesChanged({ dokum: '' }, month)).toBe(false);
});

test('who left keeps his card; the owner and colleagues of other duties have none', () => {
  const business = user.read(
    'patron',
    {
      isletme: true,
      ekip: { selin: { ad: 'Selin', departmanlar: ['satis'] }, ofis: { ad: 'Can', departmanlar: ['ofis'] } },
    },
    now,
  );
  const sold = (hazirlayanUid: string, yapan: string) => sale({ hazirlayanUid, yapan });
  // "eski" first comes from a payment without a name and gets the placeholder; the accepted quote
  // then replaces it with the trimmed "Bora", and the later blank name doesn't overwrite that. "x"
  // has only a difference of 0, which doesn't count, so he never appears.
  const people = commissionSalespeople(business, {
    payments: [commissionPayment.read('p', { satisciUid: 'eski', satisciAd: '' }, now)],
    accepted: [sold('selin', 'S.'), sold('patron', 'Nermin'), sold('ofis', 'Can'), sold('eski', ' Bora ')],
    changed: [
      sale({ hazirlayanUid: 'eski', yapan: '', farkTutar: 5 }),
      sale({ hazirlayanUid: 'x', farkTutar: 0 }),
    ],
  });
  // Selin keeps her name from the team, not the "S." on the quote, and the team comes before those
  // who left.
  expect(people).toEqual([
    { uid: 'selin', name: 'Selin' },
    { uid: 'eski', name: 'Bora', hasLeft: true },
  ]);
});
