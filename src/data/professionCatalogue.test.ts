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
  ['a new trade, added while the phone was closed', { hasUnloadedProfession: true }, true],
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

test('trades that are added one after the other arrive at once, but one that is not to be had is not asked for at every change', async () => {
  let served = ['klima'];
  readList.mockImplementation(async (_question, _read, source: string) =>
    source === 'phone' ? [] : served.map((id, sira) => ({ id, sira })),
  );
  let chosen: string[] = [];
  const catalogue = new ProfessionCatalogue(() => chosen);
  async function change(...ids: string[]) {
    readList.mockClear();
    chosen = ids;
    catalogue.businessChanged();
    await vi.advanceTimersByTimeAsync(0);
    return asked();
  }
  await catalogue.loadProfessionCatalogue();
  expect(await change('klima')).toBe('');

  served = ['klima', 'kombi'];
  expect(await change('klima', 'kombi')).toBe('server');
  served = ['klima', 'kombi', 'jenerator'];
  expect(await change('klima', 'kombi', 'jenerator')).toBe('server');
  expect(catalogue.professions.value.map(({ id }) => id)).toEqual(served);

  expect(await change('klima', 'silinen')).toBe('server');
  expect(await change('klima', 'silinen')).toBe('');
  await vi.advanceTimersByTimeAsync(10 * 60_000);
  expect(await change('klima', 'silinen')).toBe('server');

  catalogue.close();
  expect(await change('yeni')).toBe('');
});

test('the first trade of all arrives where nobody had one, and a start that finds its trades on the phone asks nobody', async () => {
  readList.mockResolvedValue([]);
  let chosen: string[] = [];
  const catalogue = new ProfessionCatalogue(() => chosen);
  await catalogue.loadProfessionCatalogue();
  phoneHas();
  chosen = ['klima'];
  catalogue.businessChanged();
  await vi.advanceTimersByTimeAsync(0);
  expect(catalogue.professions.value.map(({ id }) => id)).toEqual(['klima', 'kombi']);

  readList.mockClear();
  phoneHas('klima');
  const nextStart = new ProfessionCatalogue(() => chosen);
  const start = nextStart.loadProfessionCatalogue();
  nextStart.businessChanged();
  await start;
  expect(asked()).toBe('phone');
});
