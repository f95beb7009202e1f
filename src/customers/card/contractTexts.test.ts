import { expect, test } from 'vitest';
import { contractFactsLine, contractVisitStatus } from '#/customers/card/contractTexts';
import { momentAt } from '#/kit/text/calendar';
import { appointment } from '#/model/appointment';
import { contract } from '#/model/contract';
import { openContractVisits } from '#/model/contractVisits';
import { now, stored } from '#/model/samples.test.support';

const day = (month: number, date: number, year = 2027) => momentAt(year, month, date, 9);

test.each([
  [null, 'Ziyaret tarihi yok', 'sonuk'],
  [day(12, 30, 2026), 'Ziyaret bugün', 'uyari'],
  [day(12, 31, 2026), 'Ziyaret yarın', 'uyari'],
  [day(1, 2), 'Ziyaret 3 gün sonra', 'uyari'],
  [day(1, 6), 'Ziyaret 7 gün sonra', 'uyari'],
] as const)('a visit on %s is marked "%s"', (visit, text, tone) => {
  expect(contractVisitStatus(visit, now)).toEqual({ text, tone });
});

test('a later visit is in order, a missed one warns; the one in the calendar counts', () => {
  expect(contractVisitStatus(day(7, 5), now).tone).toBe('tamam');
  expect(contractVisitStatus(day(12, 20, 2026), now).tone).toBe('uyari');

  const visit = (id: string, zaman: Date, durum = 'bekliyor') =>
    appointment.read(id, { musteriId: 'ece', zaman: stored(zaman), durum }, now);
  const opened = openContractVisits([
    visit('soz_s1_20270105', day(1, 5)),
    visit('soz_s1_20270102', day(1, 2)),
    visit('soz_s1_20261220', day(12, 20, 2026), 'iptal'),
    visit('other', day(1, 1)),
  ]);
  expect([...opened.keys()]).toEqual(['s1']);
  const one = contract.read('s1', { periyotAy: 2, sonrakiZiyaret: stored(day(3, 2)) }, now);
  expect(contractFactsLine(one, opened.get('s1')?.zaman)).toBe(
    '2 ayda bir · ziyaret işi açıldı: 2 Ocak 2027 · sonraki ziyaret 2 Mart 2027',
  );
});
