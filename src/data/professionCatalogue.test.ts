import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { ProfessionCatalogue, shouldReloadProfessions } from '#/data/professionCatalogue';

const readList = vi.hoisted(() => vi.fn());
const preferences = vi.hoisted(() => new Map<string, number>());
vi.mock('#/data/query', () => ({ readList }));
vi.mock('#/platform/preferences', () => ({
  readStoredInt: async (key: string) => preferences.get(key) ?? null,
  writePreference: async (key: string, value: number) => void preferences.set(key, value),
}));

const hour = 3_600_000;

test.each([
  ['never read', { lastLoad: null }, true],
  ['nothing here', { isEmpty: true }, true],
  ['a day old', { lastLoad: -24 * hour }, true],
  ['read today', { lastLoad: -23 * hour }, false],
  ['clock set back', { lastLoad: 1 }, true],
  ['a new trade, read an hour ago', { hasUnloadedProfession: true, lastLoad: -hour }, true],
  ['a new trade, just read', { hasUnloadedProfession: true, lastLoad: -hour + 1 }, false],
])('%s: asks the server: %s', (_, question, asks) => {
  const usual = { isEmpty: false, hasUnloadedProfession: false, now: 0, lastLoad: -1 };
  expect(shouldReloadProfessions({ ...usual, ...question })).toBe(asks);
});

beforeEach(() => {
  vi.useFakeTimers();
  vi.spyOn(console, 'error').mockImplementation(() => {});
  isOffline = false;
  preferences.clear();
  readList.mockReset();
});
afterEach(() => {
  vi.useRealTimers();
  vi.restoreAllMocks();
});

let isOffline = false;
const asked = () => readList.mock.calls.map(([, , source]) => source).join(' ');
function phoneHas(...ids: string[]) {
  readList.mockImplementation(async (_question, _read, source: string) => {
    if (source === 'phone') return ids.map((id, sira) => ({ id, sira }));
    if (isOffline) throw new Error('unavailable');
    return [
      { id: 'kombi', sira: 2 },
      { id: 'klima', sira: 1 },
    ];
  });
}

test('without a connection it tries three more times, and then stays with nothing', async () => {
  phoneHas();
  isOffline = true;
  await new ProfessionCatalogue(() => []).loadProfessionCatalogue();
  await vi.advanceTimersByTimeAsync(10 * 60_000);
  expect(asked()).toBe('phone server phone server phone server phone server');
});

test('a trade that was just added is fetched, but not at every change of the business', async () => {
  phoneHas('klima');
  preferences.set('meslekKatalogu_son', Date.now());
  let chosen = ['klima'];
  const catalogue = new ProfessionCatalogue(() => chosen);
  await catalogue.loadProfessionCatalogue();
  catalogue.businessChanged();
  expect(asked()).toBe('phone');

  chosen = ['klima', 'yeni'];
  catalogue.businessChanged();
  await vi.advanceTimersByTimeAsync(0);
  expect(catalogue.professions.value.map(({ id }) => id)).toEqual(['klima', 'kombi']);
  catalogue.businessChanged();
  await vi.advanceTimersByTimeAsync(0);
  expect(asked()).toBe('phone server');

  catalogue.close();
  await catalogue.loadProfessionCatalogue({ force: true });
  expect(asked()).toBe('phone server');
});
