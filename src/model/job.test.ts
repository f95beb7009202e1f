import { expect, test } from 'vitest';
import { addDays, momentAt } from '#/kit/text/calendar';
import { customer } from '#/model/customer';
import {
  isPaymentDue,
  job,
  jobBalanceDue,
  jobChanges,
  jobPaymentLabel,
  jobsWithWarrantyEnding,
  jobToMap,
  jobWorkSummary,
} from '#/model/job';
import { refundedTotal } from '#/model/refund';
import { now, stored } from '#/model/samples.test.support';
import { type Fields, plus, removed } from '#/model/writes';

const read = (document: Fields, id = 'i1') => job.read(id, document, now);

test('what a job costs, and what is left of it', () => {
  const work = { iscilik: 500, malzemeler: [{ ad: 'Boru', miktar: 2.5, birimFiyat: 3 }] };
  const rows: [Fields, number, string][] = [
    [work, 508, 'Ödenmedi'],
    [{ ...work, odenen: 500 }, 8, 'Kalan 8\u00a0₺'],
    [{ ...work, odenen: 900 }, 0, 'Ödendi'],
    [{ ...work, odenen: 100, iptal: true }, 0, 'İptal'],
    [{ ...work, iptal: 'true' }, 508, 'Ödenmedi'],
    [{}, 0, ''],
  ];
  for (const [document, due, label] of rows) {
    expect([jobBalanceDue(read(document)), jobPaymentLabel(read(document))]).toEqual([due, label]);
  }
  const due = { ...work, odemeGunu: stored(momentAt(2026, 12, 30, 23)) };
  expect(isPaymentDue(read(due), now)).toBe(true);
  expect(isPaymentDue(read(due), addDays(now, -1))).toBe(false);
  expect(isPaymentDue(read({ ...due, odenen: 508 }), now)).toBe(false);
});

test('a saved job carries its sums and leaves payments, signature and photos alone', () => {
  const tarih = momentAt(2026, 3, 31, 9);
  const one = read({
    tarih: stored(tarih),
    iscilik: 100,
    garantiAy: 1,
    ariza: ' ',
    formNo: 17.9,
    odenen: 50,
  });
  const whole = jobToMap(one);
  expect(whole).toMatchObject({ ucret: 100, garantiBitis: momentAt(2026, 4, 30, 9), formNo: 17 });
  for (const key of ['ariza', 'cari', 'odenen', 'iptal', 'fotolar', 'iadeler'])
    expect(whole).not.toHaveProperty(key);
  expect(jobChanges({ ...one, ariza: 'Ses' }, one)).toEqual({ ariza: removed });
  expect(jobChanges({ ...one, iscilik: 90 }, one)).toEqual({
    iscilik: 100,
    ucret: plus(10),
    malzemeMaliyeti: 0,
  });
});

test('a warranty is told from 15 days before its end until 30 days after', () => {
  const endingIn = (days: number, more: Fields = {}) =>
    read(
      { musteriId: 'm1', garantiAy: 12, tarih: stored(momentAt(2025, 12, 30 + days)), ...more },
      String(days),
    );
  const jobs = [endingIn(16), endingIn(15), endingIn(0), endingIn(-30), endingIn(-31)];
  const told = [endingIn(1, { garantiHatirlatildi: true }), endingIn(2, { musteriId: 'm2' })];
  const found = jobsWithWarrantyEnding([...jobs, ...told], [customer.read('m1', {}, now)], now);
  expect(found.map((one) => one.id)).toEqual(['0', '15', '-30']);
});

test('summaries', () => {
  expect(jobWorkSummary(read({ islemler: ['Bakım', 'Gaz'] }))).toBe('Bakım, Gaz');
  expect(jobWorkSummary(read({}))).toBe('Servis');
  expect(jobWorkSummary(read({ cari: true, not: ' Eski hesap ' }))).toBe('Borç: Eski hesap');
  const iadeler = [{ tutar: 100 }, { tutar: 30, iptal: true }];
  expect(refundedTotal(read({ iadeler, iadeEdilen: 999 }))).toBe(100);
  expect(refundedTotal(read({ iadeEdilen: 70 }))).toBe(70);
});
