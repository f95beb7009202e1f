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

async function follow(uid: string) {
  const answers = new Subject<ConfirmedList<string>>();
  results.current = answers;
  const found: string[][] = [];
  const list = watchKnownList({ path: 'musteriler' }, () => '', uid).subscribe((records) =>
    found.push(records),
  );
  await vi.waitFor(() => expect(answers.observed).toBe(true));
  const arrives = (records: string[], confirmed: boolean) =>
    answers.next({ records, confirmed, pending: new Set() });
  return { found, arrives, stop: () => list.unsubscribe() };
}

test('an empty list of the phone says nothing until the server has answered there once', async () => {
  const first = await follow('patron');
  first.arrives([], false);
  expect(first.found).toEqual([]);
  first.arrives(['half'], false);
  first.arrives([], true);
  expect(first.found).toEqual([['half'], []]);
  first.stop();

  const restarted = await follow('patron');
  restarted.arrives([], false);
  expect(restarted.found).toEqual([[]]);
  const other = await follow('satis');
  other.arrives([], false);
  expect(other.found).toEqual([]);
});
