import { expect, test } from 'vitest';
import { mergeAppointments, stockCardJoiner } from '#/account/mergedLists';
import { appointment } from '#/model/appointment';
import { stockCard } from '#/model/stockCard';

const now = new Date('2026-03-20');
const visit = (id: string, aciklama = '') => appointment.read(id, { aciklama }, now);

test('older work stands first and nothing twice', () => {
  const merged = mergeAppointments(
    [visit('a', 'today'), visit('b')],
    [visit('c', 'open'), visit('a', 'before'), visit('d')],
    [visit('c', 'finished'), visit('e')],
  );
  expect(merged.map((one) => one.id + one.aciklama)).toEqual(['cfinished', 'd', 'e', 'atoday', 'b']);
});

test('of thousands of cards only the changed one is new', () => {
  const join = stockCardJoiner({ seesCosts: true, seesPrices: true });
  const cards = ['a', 'b', 'c'].map((id) => stockCard.read(id, { alisFiyati: 3 }, now));
  const costs = new Map([['a', { ortalamaMaliyet: 4 }]]);
  const before = join(cards, costs, new Map([['b', 9]]));
  expect(before.map((one) => [one.alisFiyati, one.ortalamaMaliyet, one.satisFiyati])).toEqual([
    [3, 4, 0],
    [3, 0, 9],
    [3, 0, 0],
  ]);
  const after = join([cards[0]!, cards[1]!, { ...cards[2]! }], costs, new Map([['b', 10]]));
  expect(after.map((one, index) => one === before[index])).toEqual([true, false, false]);
  expect(after[1]!.satisFiyati).toBe(10);
});
