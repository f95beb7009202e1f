import { from, lastValueFrom, map, toArray } from 'rxjs';
import { expect, test, vi } from 'vitest';
import { keptWhole } from '#/data/watchWholeList';

vi.mock('#/data/query', () => ({}));
vi.mock('#/platform/preferences', () => {
  const kept = new Map<string, unknown>();
  return {
    readPreference: async (key: string, missing: unknown) => kept.get(key) ?? missing,
    writePreference: async (key: string, value: unknown) => void kept.set(key, value),
  };
});

test('a list that came whole once is whole without a connection too, for that person', async () => {
  const open = (person: string, ...answers: boolean[]) =>
    lastValueFrom(
      keptWhole(from(answers.map((isComplete) => ({ records: [], isComplete }))), person).pipe(
        map((found) => found.isComplete),
        toArray(),
      ),
    );
  expect(await open('ece', false)).toEqual([false]);
  expect(await open('ece', false, true, false)).toEqual([false, true, true]);
  expect(await open('ece', false)).toEqual([true]);
  expect(await open('can', false)).toEqual([false]);
});
