import { Subject } from 'rxjs';
import { expect, test, vi } from 'vitest';
import type { ConfirmedList } from '#/data/query';
import { watchKnownList } from '#/data/watchKnownList';

const results = vi.hoisted(() => ({ current: undefined as unknown }));
vi.mock('#/data/query', () => ({ watchConfirmedList: () => results.current }));
vi.mock('#/platform/preferences', () => {
  const kept = new Map<string, unknown>();
  return {
    readPreference: async (key: string, missing: unknown) => kept.get(key) ?? missing,
    writePreference: async (key: string, value: unknown) => void kept.set(key, value),
  };
});

function follow(uid: string, isAddedUp = false) {
  const answers = new Subject<ConfirmedList<string>>();
  results.current = answers;
  const found: string[][] = [];
  const list = watchKnownList({ path: 'musteriler' }, () => '', uid, isAddedUp).subscribe((records) =>
    found.push(records),
  );
  const arrives = (records: string[], confirmed: boolean) => {
    answers.next({ records, confirmed, pending: new Set() });
    return new Promise((resolve) => setTimeout(resolve));
  };
  return { found, arrives, stop: () => list.unsubscribe() };
}

test('an empty list of the phone says nothing until the server has answered there once', async () => {
  const first = follow('patron');
  await first.arrives([], false);
  expect(first.found).toEqual([]);
  await first.arrives(['half'], false);
  await first.arrives([], true);
  expect(first.found).toEqual([['half'], []]);
  first.stop();

  const restarted = follow('patron');
  await restarted.arrives([], false);
  expect(restarted.found).toEqual([[]]);
  const other = follow('satis');
  await other.arrives([], false);
  expect(other.found).toEqual([]);
});

test('of a list that is added up, a part says nothing either', async () => {
  const first = follow('muhasebe', true);
  await first.arrives(['half'], false);
  expect(first.found).toEqual([]);
  await first.arrives(['half', 'rest'], true);
  await first.arrives(['half', 'rest', 'own'], false);
  expect(first.found).toEqual([
    ['half', 'rest'],
    ['half', 'rest', 'own'],
  ]);
});
