import { expect, test } from 'vitest';
import { combinedLoadState, loadStateFromSnapshot, loadStateOf, mapLoadState } from '#/kit/loadState';

const loading = loadStateOf(undefined, false);
const failed = loadStateOf(undefined, true);
const here = loadStateOf(0, true);

test('a value wins over a failed read, an error of a live list over its last list', () => {
  expect(here).toEqual({ phase: 'veri', value: 0 });
  expect(loadStateFromSnapshot({ list: [1], error: new Error('izin yok') }).phase).toBe('hata');
  expect(loadStateFromSnapshot({ list: [] })).toEqual({ phase: 'veri', value: [] });
  expect(loadStateFromSnapshot({}).phase).toBe('yukleniyor');
});

test.each([
  { states: [], phase: 'veri' },
  { states: [here, here], phase: 'veri' },
  { states: [here, loading], phase: 'yukleniyor' },
  { states: [loading, failed, here], phase: 'hata' },
])('together they are "$phase"', ({ states, phase }) => {
  expect(combinedLoadState(states).phase).toBe(phase);
});

test('only a value that is here is transformed', () => {
  const double = (value: number) => value * 2;
  expect(mapLoadState(loadStateOf(21, false), double)).toEqual({ phase: 'veri', value: 42 });
  expect(mapLoadState(loadStateOf<number>(undefined, true), double)).toEqual({ phase: 'hata' });
});
