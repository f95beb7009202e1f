import { expect, test } from 'vitest';
import { appointment } from '#/model/appointment';
import { earningsBalance, technicianBalanceSummary } from '#/model/earnings';
import { technicianPayment } from '#/model/olderPayments';
import { effectivePayScheme, payArrangementSummary, payProfile } from '#/model/payProfile';
import { now } from '#/model/samples.test.support';
import { staffMovement, staffTransactionToMap } from '#/model/staffMovement';
import type { Fields } from '#/model/writes';

const entry = (document: Fields) => staffMovement.read('h', document, now);

test('an entry in the ledger carries its direction and nothing empty', () => {
  const advance = entry({ tur: 'avans', tutar: 1500, etki: -1500, onay: 'bekliyor', onayNotu: 'x' });
  expect(staffTransactionToMap(advance)).toEqual({
    kisiUid: '',
    kisiAd: '',
    tur: 'avans',
    yon: 'avans',
    tutar: 1500,
    etki: -1500,
    donem: '',
    tarih: now,
    giren: '',
    girenUid: '',
    onay: 'bekliyor',
  });
  const directions = ['mahsup', 'odeme', 'maas', 'acilis'].map(
    (tur) => staffTransactionToMap(entry({ tur })).yon,
  );
  expect(directions).toEqual(['odeme', 'odeme', 'hak', 'hak']);
});

test('what the business owes a technician', () => {
  const visit = (document: Fields) => appointment.read('r', { durum: 'tamam', ...document }, now);
  const payment = (document: Fields) => technicianPayment.read('o', document, now);
  const summary = technicianBalanceSummary(
    [payment({ tutar: 100 }), payment({ tutar: 20, tur: 'avans' }), payment({ tutar: 999, iptal: true })],
    [
      entry({ tur: 'maas', etki: 10000 }),
      entry({ tur: 'avans', etki: -2000 }),
      entry({ tur: 'odeme', etki: -500 }),
    ],
    [
      visit({ hakedis: 300 }),
      visit({}),
      visit({ hakedisKalem: 'Hak ediş yok' }),
      visit({ hakedis: 50, tur: 'kesif' }),
      visit({ hakedis: 50, hakedisOdeme: { toDate: () => now } }),
      visit({ hakedis: 50, durum: 'basladi' }),
    ],
  );
  expect(summary).toEqual({
    jobs: 300,
    entitlements: 10000,
    paid: 600,
    advances: 2020,
    jobsWithoutEarning: 1,
  });
  expect(earningsBalance(summary)).toBe(7680);
});

test('a pay profile stays within its bounds and sums itself up', () => {
  const profile = (document: Fields) => payProfile.read('u', document, now);
  expect(profile({ gun: 31, primOrani: 150, aktif: null, sekil: 'x', maas: '25000' })).toMatchObject({
    gun: 28,
    primOrani: 100,
    aktif: true,
    sekil: '',
    maas: 0,
  });
  const odd = payProfile.whole({ ...profile({}), gun: 30 });
  expect(odd).toEqual({ ad: '', maas: 0, gun: 28, not: '', aktif: true });
  expect(effectivePayScheme(profile({ maas: 1 }))).toBe('maasli');
  const rows: [Fields, string][] = [
    [
      { sekil: 'maasPrim', maas: 25000, primOrani: 2.5 },
      'Maaş + satış primi · aylık net maaş 25.000\u00a0₺ · satış primi %2,5',
    ],
    [{ sekil: 'isBasi', maas: 25000 }, 'İş başı'],
    [{}, 'Ücret şekli seçilmedi'],
  ];
  for (const [document, text] of rows) expect(payArrangementSummary(profile(document))).toBe(text);
});
