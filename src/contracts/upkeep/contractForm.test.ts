import { expect, test } from 'vitest';
import { contractFields, contractFormOf, contractProblem } from '#/contracts/upkeep/contractForm';
import { periodFeeDebt } from '#/contracts/upkeep/periodFees';
import { momentAt } from '#/kit/text/calendar';
import { contract } from '#/model/contract';
import { contractRowTexts } from '#/model/contractRow';
import { customer } from '#/model/customer';
import type { Fields } from '#/model/writes';

const now = momentAt(2026, 12, 30, 22, 41);
const stored = (date: Date) => ({ toDate: () => date });
const ece = customer.read('ece', { ad: 'Ece Öz', tel: '0532', adres: 'Moda' }, now);
const read = (fields: Fields) => contract.read('s1', { ad: 'Asansör', musteriAd: 'Ece Öz', ...fields }, now);

test('a new contract begins in two weeks, at no odd hour, and runs for a year', () => {
  const form = contractFormOf(undefined, now);
  const fields = contractFields(
    { ...form, ad: ' Asansör ', fee: '1.250,60', discount: '120' },
    { customer: ece, before: undefined },
    'aktif',
    now,
  );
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

test('saving an old copy never puts back the visit that the server has moved on', () => {
  const before = read({
    periyotAy: 2,
    sonrakiZiyaret: stored(momentAt(2027, 1, 5, 9)),
    cihazIdler: ['sold'],
  });
  const form = contractFormOf(before, now);
  const save = (changes: Partial<typeof form>) =>
    contractFields({ ...form, ...changes }, { customer: ece, before }, 'aktif', now);
  expect(save({ discount: '-3', fee: 'yok' })).toMatchObject({
    periyotAy: 2,
    cihazIdler: ['sold'],
    indirimYuzde: 0,
    ucret: 0,
    // It had no end yet.
    bitis: momentAt(2027, 12, 30),
  });
  expect(save({})).not.toHaveProperty('sonrakiZiyaret');
  const chosen = momentAt(2027, 2, 1);
  expect(save({ sonrakiZiyaret: chosen })).toHaveProperty('sonrakiZiyaret', chosen);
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

test('a row names the next visit only while the contract runs', () => {
  const fields = {
    ucretTuru: 'ziyaret',
    ucret: 900,
    ziyaretSayisi: 2,
    sonrakiZiyaret: stored(momentAt(2027, 1, 5)),
  };
  const fee = '900\u00a0₺ ziyaret başı · 2 ziyaret';
  expect(contractRowTexts(read(fields))).toEqual({
    title: 'Ece Öz · Asansör',
    detail: `Yılda bir · sonraki 5 Ocak · ${fee}`,
  });
  expect(contractRowTexts(read({ ...fields, durum: 'iptal' })).detail).toBe(`Yılda bir · ${fee}`);
});

test('a contract that is over runs again only with a later end, or when it renews itself', () => {
  const form = contractFormOf(read({ bitis: stored(momentAt(2026, 12, 29, 23)) }), now);
  expect(contractProblem(form, now)).toMatch(/^Bitiş günü geçmiş/);
  expect(contractProblem({ ...form, bitis: momentAt(2026, 12, 30) }, now)).toBeUndefined();
  expect(contractProblem({ ...form, renewsItself: true }, now)).toBeUndefined();
});
