import { expect, test } from 'vitest';
import { stockCount } from '#/model/stockCount';
import { CountEntries } from '#/stock/count/CountEntries';

const countOf = (counted: Record<string, number | null>, yenidenSay: string[] = []) => {
  const lines = Object.entries(counted).map(([key, sayilan]) => [key, { ad: 'Vana', sayilan }]);
  return stockCount.read('s', { satirlar: Object.fromEntries(lines), yenidenSay }, new Date(0));
};

function open(counted: Record<string, number | null>, failure?: unknown) {
  const written: [string, number | null][] = [];
  const entries = new CountEntries(countOf(counted), async (key, value) => {
    written.push([key, value]);
    return failure;
  });
  const enter = (key: string, text: string) => {
    entries.type(key, text);
    entries.saveTypedCount(key);
  };
  return { entries, written, enter };
}

test('a quantity is written once, and only when it is one', () => {
  const { entries, written, enter } = open({ a: null, b: 2 });
  for (const typed of ['-2', 'abc', '', '0', '0', '2,5', '1.500', ' ']) enter('a', typed);
  enter('b', '2');
  expect(written).toEqual([
    ['a', 0],
    ['a', 2.5],
    ['a', 1500],
    ['a', null],
  ]);
  expect(entries.countedLines).toBe(1);

  entries.type('a', '7');
  entries.type('gone', '1');
  entries.saveTypedCounts();
  expect(written.slice(4)).toEqual([['a', 7]]);
  expect(entries.countedLines).toBe(2);
});

test('a count can’t end while a corrected number is unreadable or a line is to be counted again', () => {
  const { entries, enter } = open({ a: 24, b: null });
  expect(entries.problem).toBeNull();
  for (const typed of ['2x24', '24+24', '-2']) {
    enter('a', typed);
    expect(entries.problem).toBe(`Vana: "${typed}" okunamadı; miktarı sayıyla yaz.`);
    expect(entries.countedLines).toBe(0);
  }
  enter('a', '48');
  expect(entries.problem).toBeNull();
  entries.follow(countOf({ a: 48, b: null }, ['b']));
  expect(entries.problem).toBe('Yeniden sayılacak kalemleri say; bulamadığına 0 yaz.');
  enter('b', '0');
  expect(entries.problem).toBeNull();
});

test('a refused quantity is tried again', async () => {
  const { written, enter } = open({ a: null }, 'permission-denied');
  enter('a', '5');
  await Promise.resolve();
  enter('a', '5');
  expect(written).toHaveLength(2);
});

test('a line that is to be counted again starts empty each time, and takes the same quantity again', () => {
  const { entries, written, enter } = open({ a: null, b: null });
  enter('b', '2');
  for (let time = 0; time < 3; time++) {
    enter('a', '0');
    entries.follow(countOf({ a: 0, b: 2 }, time ? ['a'] : []));
    entries.follow(countOf({ a: null, b: 2 }, ['a']));
    expect([entries.textOf('a'), entries.textOf('b'), entries.countedLines]).toEqual(['', '2', 1]);
  }
  expect(written.filter(([key]) => key === 'a')).toHaveLength(3);
});

test('every reading of a bar code adds one, to what is typed or else stored', () => {
  const { entries, written } = open({ new: null, typed: null, stored: 2, odd: 3 });
  for (let time = 0; time < 3; time++) entries.countOneMore('new');
  entries.type('typed', '4');
  entries.type('odd', 'abc');
  expect(['typed', 'stored', 'odd'].map((key) => entries.countOneMore(key))).toEqual([5, 3, 4]);
  expect(entries.textOf('new')).toBe('3');
  expect(written).toHaveLength(6);
});
