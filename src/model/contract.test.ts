import { expect, test } from 'vitest';
import { momentAt } from '#/kit/text/calendar';
import {
  compareContractsByVisit,
  contract,
  contractIdFromVisitId,
  contractPeriodEnd,
  contractPeriodFeeKey,
  contractPlanLines,
  contractToMap,
} from '#/model/contract';
import { now, stored } from '#/model/samples.test.support';
import type { Fields } from '#/model/writes';

const read = (document: Fields, id = 's1') => contract.read(id, document, now);

test('odd values read as a yearly contract that ends', () => {
  expect(read({ periyotAy: 0, indirimYuzde: 150, yenileme: 'OTOMATIK', durum: 'x' })).toMatchObject({
    periyotAy: 12,
    indirimYuzde: 100,
    yenileme: 'elle',
    ucretTuru: 'donemsel',
    durum: 'aktif',
  });
  expect(contractToMap(read({ ziyaretSayisi: 4 }))).not.toHaveProperty('ziyaretSayisi');
});

test('an anniversary opens the next contract year', () => {
  const until2027 = read({ bitis: stored(momentAt(2027, 3, 31, 15)) });
  const rows: [Date, Date][] = [
    [momentAt(2025, 5, 10), momentAt(2026, 3, 31)],
    [momentAt(2026, 3, 30, 23), momentAt(2026, 3, 31)],
    [momentAt(2026, 3, 31), momentAt(2027, 3, 31)],
    [momentAt(2027, 4, 1), momentAt(2027, 3, 31)],
  ];
  for (const [moment, end] of rows) expect(contractPeriodEnd(until2027, moment)).toEqual(end);
  expect(contractPeriodFeeKey(read({}), momentAt(2025, 6, 1))).toBe('sozucret_s1_20251231');
});

test('a visit names its contract', () => {
  const ids = ['soz_abc_20250301', 'soz_a_b_20250301', 'soz_abc_2025031', 'abc'];
  expect(ids.map(contractIdFromVisitId)).toEqual(['abc', 'a_b', null, null]);
});

test('the plan is told in lines', () => {
  const one = read({
    musteriAd: 'Ada KARA',
    periyotAy: 6,
    sonrakiZiyaret: stored(momentAt(2027, 1, 5)),
    bitis: stored(momentAt(2027, 3, 31)),
    yenileme: 'otomatik',
    ucretTuru: 'ziyaret',
    ucret: 1500,
    ziyaretSayisi: 2,
  });
  expect(contractPlanLines(one)).toEqual([
    'Müşteri: Ada KARA',
    'Ziyaret: 6 ayda bir · sonraki 5 Ocak 2027 · 2 ziyaret yapıldı',
    'Ücret: 1.500\u00a0₺ ziyaret başı',
    'Bitiş: 31 Mart 2027 · bitişte bir yıl uzar',
    'Durum: aktif',
  ]);
  const order = [read({}, 'none'), one, read({ sonrakiZiyaret: stored(now) }, 'first')];
  expect(order.sort(compareContractsByVisit).map(({ id }) => id)).toEqual(['first', 's1', 'none']);
});
