import { NEVER, of, Subject } from 'rxjs';
import { afterEach, beforeEach, expect, onTestFinished, test, vi } from 'vitest';
import { writesUnderway } from '#/data/line/afterWrites';
import { storeLine } from '#/data/line/StoreLine';
import { serverFirst, serverMeanwhile } from '#/data/line/serverFirst';

const phone = vi.hoisted(() => ({ waits: false, notes: [] as string[] }));
vi.mock('#/data/store', () => ({ earlierChangesWait: async () => phone.waits }));
vi.mock('#/platform/preferences', () => ({ preferenceKeys: async () => phone.notes }));
beforeEach(() => void Object.assign(phone, { waits: false, notes: [] }));
afterEach(() => void vi.useRealTimers());

async function shown({ withLine = true, askServer = async () => 'server' } = {}): Promise<string> {
  const list = withLine ? storeLine.inTurn({}, () => NEVER).subscribe() : undefined;
  const found: string[] = [];
  const listening = serverFirst(of('phone'), askServer).subscribe((value) => found.push(value));
  onTestFinished(() => {
    listening.unsubscribe();
    list?.unsubscribe();
  });
  await vi.waitFor(() => expect(found).toContain('phone'));
  return found.join(', ');
}

test('while lists stand in the line a page shows what the server says, then what the phone has', async () => {
  expect(await shown()).toBe('server, phone');
});

test('the phone alone counts without a line, without an answer, and while it knows more than the server', async () => {
  expect(await shown({ withLine: false })).toBe('phone');
  expect(await shown({ askServer: () => Promise.reject(new Error('no connection')) })).toBe('phone');
  const askServer = async () => {
    writesUnderway.set(1);
    writesUnderway.set(0);
    return 'server without what was just saved';
  };
  expect(await shown({ askServer })).toBe('phone');
  phone.waits = true;
  expect(await shown()).toBe('phone');
  Object.assign(phone, { waits: false, notes: ['bekleyenYazma.patron.1'] });
  expect(await shown()).toBe('phone');
});

/** The customer's jobs as his card shows them. A part that the phone happened to keep begins with "part". */
function openCard() {
  vi.useFakeTimers();
  const own = new Subject<string>();
  const askServer = vi.fn(async () => 'server');
  const found: string[] = [];
  const card = serverMeanwhile(own, askServer, (value) => !value.startsWith('part'));
  const listening = card.subscribe((value) => found.push(value));
  onTestFinished(() => listening.unsubscribe());
  return { own, askServer, found };
}

test('a phone that answers within a moment asks the server nothing', async () => {
  const { own, askServer, found } = openCard();
  own.next('phone');
  await vi.advanceTimersByTimeAsync(5_000);
  expect(askServer).not.toHaveBeenCalled();
  expect(found).toEqual(['phone']);
});

test('the whole answer of the server stands until the phone has all, or something is saved', async () => {
  const { own, found } = openCard();
  own.next('part');
  await vi.advanceTimersByTimeAsync(300);
  own.next('part, still');
  expect(found).toEqual(['part', 'server']);
  writesUnderway.set(1);
  own.next('part with a new debt');
  writesUnderway.set(0);
  own.next('phone');
  expect(found.slice(2)).toEqual(['part with a new debt', 'phone']);
});

test('a late answer of the server never replaces the phone’s own', async () => {
  const { own, askServer, found } = openCard();
  askServer.mockImplementation(() => new Promise((done) => setTimeout(() => done('server'), 1_000)));
  await vi.advanceTimersByTimeAsync(500);
  own.next('phone');
  await vi.advanceTimersByTimeAsync(2_000);
  expect(found).toEqual(['phone']);
});
