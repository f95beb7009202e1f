import { expect, test } from 'vitest';
import { cashCountWrites, countComparisonText, reckonDesk } from '#/cash/desk/cashCount';
import { repository, repositoryFor } from '#/data/repositoryFor.test.support';
import { momentAt } from '#/kit/text/calendar';
import { cashDeskOpening, cashMovement, expectedCashInHand } from '#/model/cashMovement';
import { member, now, owner, stored } from '#/model/samples.test.support';
import { type Fields, serverTime } from '#/model/writes';

const lastCount = momentAt(2026, 12, 1);
const writesOf = (expected: number, counted: number, after = lastCount) =>
  cashCountWrites(repository, { expected, lastCount: after, since: after, latest: [] }, counted, now);

test('a count that doesn’t match books the difference, and the desk then holds what was counted', () => {
  const [difference, opening] = writesOf(12_000, 11_500) as { path: string; set: Fields }[];
  expect(difference).toEqual({
    path: `users/patron/kasa/sayim_${lastCount.getTime()}`,
    set: {
      gider: true,
      tutar: 500,
      kategori: 'Kasa sayım farkı',
      aciklama: 'Sayım: hesapta 12.000\u00a0₺, sayılan 11.500\u00a0₺',
      tarih: new Date(now.getTime() - 1000),
      kaynak: 'sayim',
      kaynakId: '',
    },
  });
  expect(opening).toEqual({
    path: 'users/patron/kasaTanimlari/acilis',
    set: { tur: 'acilis', tutar: 11_500, tarih: serverTime, telefonAni: now, beklenen: 12_000 },
  });
  // Whatever clock dated it, the difference isn't counted once more.
  const entry = cashMovement.read('fark', { ...difference!.set, tarih: stored(now) }, now);
  expect(expectedCashInHand({ tutar: 11_500, tarih: now }, [], [entry], now)).toBe(11_500);

  expect(writesOf(100, 130)[0]).toMatchObject({ set: { gider: false, tutar: 30 } });
  expect(writesOf(100, 100)).toHaveLength(1);
  expect(writesOf(100, 90, now)[0]!.path).not.toBe(difference!.path);
});

test('by a computer whose clock is slow, a count holds all before it and nothing after', () => {
  const paid = (id: string, tarih: Date) => cashMovement.read(id, { tutar: 100, tarih: stored(tarih) }, now);
  const days = [momentAt(2026, 11, 20), momentAt(2026, 12, 20), momentAt(2026, 12, 30, 9)];
  const before = days.map((day, index) => paid(`before${index}`, day));
  const counted = cashDeskOpening.read('acilis', { tarih: stored(lastCount) }, now);
  const reckoned = reckonDesk(counted, { collections: [], movements: before }, now);
  expect(reckoned.expected).toBe(200);
  const office = repositoryFor(member('muhasebe'), owner);
  const [count] = cashCountWrites(office, reckoned, 200, now) as { set: Fields }[];
  // The server's clock is an hour ahead.
  const set = {
    ...count!.set,
    tarih: stored(momentAt(2026, 12, 30, 11)),
    telefonAni: stored(count!.set.telefonAni as Date),
  };
  const opening = cashDeskOpening.read('acilis', set, now);
  const after = paid('after', momentAt(2026, 12, 30, 10, 5));
  expect(expectedCashInHand(opening, [], [...before, after], now)).toBe(300);
});

test('who cancels and then counts in a cellar misses nothing once both have arrived', () => {
  const [count] = writesOf(900, 900) as { set: Fields }[];
  const [cancelledAt, countedAt] = [momentAt(2026, 12, 30, 18, 1), momentAt(2026, 12, 30, 18, 2)];
  const { telefonAni, tarih } = count!.set;
  const arrived = {
    telefonAni: stored(telefonAni as Date),
    tarih: tarih === serverTime ? stored(countedAt) : tarih,
  };
  const opening = cashDeskOpening.read('acilis', { ...count!.set, ...arrived }, now);
  const cancelled = { tutar: 100, tarih: stored(lastCount), iptal: true, iptalTarihi: stored(cancelledAt) };
  expect(expectedCashInHand(opening, [], [cashMovement.read('k', cancelled, now)], now)).toBe(900);
});

test('what was counted is compared while it is typed', () => {
  const texts = [500, 700, 600].map((counted) => countComparisonText(600, counted));
  expect(texts).toEqual(['100\u00a0₺ eksik', '100\u00a0₺ fazla', 'Tutuyor']);
});
