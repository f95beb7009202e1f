import { expect, test, vi } from 'vitest';

async function openTab() {
  vi.resetModules();
  return import('#/data/documentCopy');
}

test('of all tabs that hear of a sign-out one removes the copy, and none takes it from the next person', async () => {
  const kept = new Map<string, string>();
  vi.stubGlobal('localStorage', {
    getItem: (key: string) => kept.get(key) ?? null,
    setItem: (key: string, value: string) => void kept.set(key, value),
  });
  const [first, second] = [await openTab(), await openTab()];
  for (const tab of [first, second]) tab.missedTurn();
  expect([first.takesTurn(), second.takesTurn()]).toEqual([true, false]);

  // The next person signs in. A tab that hears only of him needs a new client too.
  const third = await openTab();
  expect([first.missedTurn(), second.missedTurn(), third.missedTurn()]).toEqual([false, true, true]);
  expect([second.takesTurn(), first.takesTurn()]).toEqual([true, false]);
});
