import { expect, test } from 'vitest';
import {
  type ContractForm,
  changesVisitFee,
  contractEdits,
  contractFormOf,
  contractProblem,
  movableVisit,
  newContract,
  visitAfterOpenOne,
} from '#/contracts/upkeep/contractForm';
import { contractsWithoutFee, overlappingFees, periodFeeDebt } from '#/contracts/upkeep/periodFees';
import { momentAt } from '#/kit/text/calendar';
import { type AppointmentRecord, appointment } from '#/model/appointment';
import { contract, contractPlanLines } from '#/model/contract';
import { contractRowTexts } from '#/model/contractRow';
import { customer } from '#/model/customer';
import type { JobRecord } from '#/model/job';
import { stored } from '#/model/samples.test.support';
import type { Fields } from '#/model/writes';

const now = momentAt(2026, 12, 30, 22, 41);
const ece = customer.read('ece', { ad: 'Ece Öz', tel: '0532', adres: 'Moda' }, now);
const read = (fields: Fields) => contract.read('s1', { ad: 'Asansör', musteriAd: 'Ece Öz', ...fields }, now);

test('a new contract begins in two weeks, at no odd hour, and runs for a year', () => {
  const form = contractFormOf(undefined, now);
  const fields = newContract({ ...form, ad: ' Asansör ', fee: '1.250,60', discount: '120' }, ece);
  expect(fields).toMatchObject({
    ad: 'Asansör',
    musteriId: 'ece',
    musteriAd: 'Ece Öz',
    adres: 'Moda',
    periyotAy: 12,
    sonrakiZiyaret: momentAt(2027, 1, 13),
    bitis: momentAt(2027, 12, 30),
    yenileme: 'elle',
    ucretTuru: 'donemsel',
    ucret: 1251,
    indirimYuzde: 100,
    durum: 'aktif',
  });
  expect(fields).not.toHaveProperty('ziyaretSayisi');
});

test('saving writes what was changed: server and colleagues have gone on with the rest', () => {
  const openVisit = appointment.read('soz_s1_20270105', { zaman: stored(momentAt(2027, 1, 5, 9)) }, now);
  const before = read({
    musteriId: 'ece',
    musteriTel: '0532',
    adres: 'Moda',
    periyotAy: 2,
    sonrakiZiyaret: stored(momentAt(2027, 3, 5, 9)),
    bitis: stored(momentAt(2027, 6, 30)),
    ucret: 12_000,
    cihazIdler: ['sold'],
  });
  const form = contractFormOf(before, now, openVisit);
  const save = (changes: Partial<typeof form>, contract = before) =>
    contractEdits({ ...form, ...changes }, { customer: ece, stored: contract, openVisit, durum: 'aktif' });
  expect(save({})).toEqual({});
  expect(save({ not: 'Anahtar kapıcıda', discount: '-3' })).toEqual({ not: 'Anahtar kapıcıda' });
  expect(save({ fee: '15.000' })).toEqual({ ucret: 15_000, ucretTuru: 'donemsel' });
  const chosen = momentAt(2027, 1, 7, 9);
  expect(save({ sonrakiZiyaret: chosen })).toEqual({ sonrakiZiyaret: chosen });
  expect(save({}, { ...before, durum: 'bitti' })).toEqual({ durum: 'aktif' });
  expect(save({}, { ...before, bitis: null })).toEqual({ bitis: form.bitis });
});

test.each([
  ['ziyaret', { fee: '7.000' }, true],
  ['ziyaret', { fee: '5.400' }, false],
  ['ziyaret', { fee: '' }, false],
  ['ziyaret', { fee: '7.000', isFeePerVisit: false }, false],
  ['donemsel', { isFeePerVisit: true }, true],
  ['donemsel', { fee: '7.000' }, false],
])('a fee of 5.400 for a %s, edited to %o, changes what visits cost: %s', (ucretTuru, changes, expected) => {
  const before = read({ ucretTuru, ucret: 5400 });
  expect(changesVisitFee({ ...contractFormOf(before, now), ...changes }, before)).toBe(expected);
});

test('another period counts from the visit that stands in the calendar, whoever moves that', () => {
  const yearly = read({ periyotAy: 12, sonrakiZiyaret: stored(momentAt(2028, 1, 5)) });
  const visitAt = (hour: number) =>
    appointment.read('soz_s1_20270105', { zaman: stored(momentAt(2027, 1, 5, hour)) }, now);
  const save = (openVisit: AppointmentRecord, changes: Partial<ContractForm>) => {
    const form = { ...contractFormOf(yearly, now, movableVisit(openVisit, yearly)), ...changes };
    const { sonrakiZiyaret } = contractEdits(form, {
      customer: ece,
      stored: yearly,
      openVisit,
      durum: 'aktif',
    });
    return [sonrakiZiyaret, visitAfterOpenOne(form, openVisit, yearly)];
  };
  const february = momentAt(2027, 2, 5, 9);
  expect(save(visitAt(9), { periyotAy: 1 })).toEqual([february, february]);
  // Its hour was chosen in the calendar, and stays this one visit's.
  expect(save(visitAt(14), { periyotAy: 1 })).toEqual([february, february]);
  // The server moves the visit to the chosen day, and the next one on from there.
  const chosen = momentAt(2027, 1, 8, 9);
  expect(save(visitAt(9), { periyotAy: 1, sonrakiZiyaret: chosen })).toEqual([
    chosen,
    momentAt(2027, 2, 8, 9),
  ]);
});

test("a year's fee has one id, whichever visit asks for it", () => {
  const yearly = read({ ucret: 12_000, musteriId: 'ece', bitis: stored(momentAt(2027, 3, 31)) });
  const debt = periodFeeDebt(yearly, momentAt(2026, 5, 10), now);
  expect(debt).toMatchObject({
    id: 'sozucret_s1_20270331',
    musteriId: 'ece',
    iscilik: 12_000,
    cari: true,
    tarih: now,
  });
  expect(periodFeeDebt(yearly, momentAt(2026, 11, 10), now).id).toBe(debt.id);
});

test('a year that was charged is named when the end of its contract was moved', () => {
  const until = (year: number, month: number, day: number, fields: Fields = {}) =>
    read({ bitis: stored(momentAt(year, month, day)), ...fields });
  const charged = (one: ReturnType<typeof until>, moment: Date) => periodFeeDebt(one, moment, now);
  const september = momentAt(2026, 9, 1);
  const debt = charged(until(2027, 6, 30), september);
  const named = (one: ReturnType<typeof until>, moment: Date, debts = [debt]) =>
    overlappingFees(one, moment, debts).map(({ end }) => end);

  expect(named(until(2027, 9, 30), momentAt(2026, 12, 30))).toEqual([momentAt(2027, 6, 30)]);
  expect(named(until(2027, 9, 30), september)).toEqual([momentAt(2027, 6, 30)]);
  expect(named(until(2028, 6, 30), momentAt(2027, 7, 1))).toEqual([]);
  expect(
    named(until(2027, 9, 30), september, [{ ...debt, iptal: { sebep: '', eden: '', tarih: now } }]),
  ).toEqual([]);
  const leapYear = charged(until(2028, 2, 29), momentAt(2027, 5, 1));
  expect(named(until(2029, 2, 28), momentAt(2028, 5, 1), [leapYear])).toEqual([]);
});

test('a running contract lacks its fee until the year has a debt of its own', () => {
  const yearly = { ucret: 12_000, bitis: stored(momentAt(2027, 6, 30)) };
  const lacks = (debts: JobRecord[], fields: Fields = {}, today = now) =>
    contractsWithoutFee([read({ ...yearly, ...fields })], debts, today).has('s1');
  const written = periodFeeDebt(read(yearly), now, momentAt(2026, 7, 1));
  const cancelled = { ...written, iptal: { sebep: '', eden: '', tarih: now } };

  expect([lacks([]), lacks([{ ...written, id: 'sozucret_s1_b_20270630' }])]).toEqual([true, true]);
  expect([lacks([written]), lacks([cancelled])]).toEqual([false, false]);
  expect(lacks([written], { bitis: stored(momentAt(2027, 9, 30)) })).toBe(false);
  for (const fields of [{ durum: 'bitti' }, { ucretTuru: 'ziyaret' }, { ucret: 0 }])
    expect(lacks([], fields)).toBe(false);

  // Meant for the year that was about to begin.
  const early = periodFeeDebt(read(yearly), momentAt(2027, 6, 28), momentAt(2027, 6, 28));
  const onDay = (month: number, day: number) =>
    lacks([early], { bitis: stored(momentAt(2028, 6, 30)) }, momentAt(2027, month, day));
  expect([onDay(7, 2), onDay(9, 2)]).toEqual([false, true]);
});

test('a row names the next visit only while the contract runs', () => {
  const fields = {
    ucretTuru: 'ziyaret',
    ucret: 900,
    ziyaretSayisi: 2,
    sonrakiZiyaret: stored(momentAt(2027, 1, 5)),
  };
  const fee = '900\u00a0₺ ziyaret başı · 2 ziyaret';
  expect(contractRowTexts(read(fields), now)).toEqual({
    title: 'Ece Öz · Asansör',
    detail: `Yılda bir · sonraki 5 Ocak 2027 · ${fee}`,
  });
  const inCalendar = (visit: Date, today = now) => contractRowTexts(read(fields), today, visit).detail;
  expect(inCalendar(momentAt(2026, 12, 31, 9))).toMatch('takvimde 31 Aralık · sonraki 5 Ocak 2027 ·');
  expect(inCalendar(momentAt(2026, 1, 5, 9), momentAt(2026, 1, 4))).toMatch('5 Ocak · sonraki 5 Ocak 2027 ·');
  expect(inCalendar(momentAt(2026, 1, 5, 9), momentAt(2027, 1, 4))).toMatch('5 Ocak 2026 · sonraki 5 Ocak ·');
  expect(contractRowTexts(read({ ...fields, durum: 'iptal' }), now).detail).toBe(`Yılda bir · ${fee}`);
});

test('a contract that ends before its next visit promises none', () => {
  const until = (bitis: Date, yenileme = 'elle') => {
    const one = read({ sonrakiZiyaret: stored(momentAt(2027, 1, 5, 9)), bitis: stored(bitis), yenileme });
    return [contractRowTexts(one, now).detail, contractPlanLines(one).find((line) => /^Ziyaret/.test(line))];
  };
  const promised = ['Yılda bir · sonraki 5 Ocak 2027', 'Ziyaret: Yılda bir · sonraki 5 Ocak 2027'];
  expect(until(momentAt(2027, 1, 3))).toEqual(['Yılda bir · bitiş 3 Ocak 2027', 'Ziyaret: Yılda bir']);
  expect(until(momentAt(2027, 1, 5))).toEqual(promised);
  expect(until(momentAt(2027, 1, 3), 'otomatik')).toEqual(promised);
});

test('a contract that is over runs again only with a later end, or when it renews itself', () => {
  const form = contractFormOf(read({ bitis: stored(momentAt(2026, 12, 29, 23)) }), now);
  expect(contractProblem(form, now)).toMatch(/^Bitiş günü geçmiş/);
  expect(contractProblem({ ...form, bitis: momentAt(2026, 12, 30) }, now)).toBeUndefined();
  expect(contractProblem({ ...form, renewsItself: true }, now)).toBeUndefined();
});
