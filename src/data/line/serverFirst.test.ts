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

interface Debt {
  id: string;
  left: number;
}
const debts = (...all: [id: string, left: number][]): Debt[] => all.map(([id, left]) => ({ id, left }));
const whole = (records: Debt[]) => ({ records, isComplete: true });
const part = (...records: Debt[]) => ({ records, isComplete: undefined });
const text = ({ records }: { records: Debt[] }) => records.map(({ id, left }) => `${id} ${left}`).join(', ');
const onPhone = whole(debts(['phone', 1]));
const onServer = whole(debts(['server', 1]));

async function shown({ withLine = true, askServer = async () => onServer } = {}): Promise<string> {
  const list = withLine ? storeLine.inTurn({}, () => NEVER).subscribe() : undefined;
  const found: string[] = [];
  const listening = serverFirst(of(onPhone), askServer).subscribe(({ records }) =>
    found.push(records[0]!.id),
  );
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
    return onServer;
  };
  expect(await shown({ askServer })).toBe('phone');
  phone.waits = true;
  expect(await shown()).toBe('phone');
  Object.assign(phone, { waits: false, notes: ['bekleyenYazma.patron.1'] });
  expect(await shown()).toBe('phone');
});

/** The customer's debts as his card shows them. */
function openCard(servers = onServer) {
  vi.useFakeTimers();
  const own = new Subject<{ records: Debt[]; isComplete: boolean | undefined }>();
  const askServer = vi.fn(async (): Promise<{ records: Debt[]; isComplete: boolean | undefined }> => servers);
  const found: string[] = [];
  const listening = serverMeanwhile(own, askServer).subscribe((value) => found.push(text(value)));
  onTestFinished(() => listening.unsubscribe());
  return { own, askServer, found };
}

test('a phone that answers within a moment asks the server nothing', async () => {
  const { own, askServer, found } = openCard();
  own.next(onPhone);
  await vi.advanceTimersByTimeAsync(5_000);
  expect(askServer).not.toHaveBeenCalled();
  expect(found).toEqual(['phone 1']);
});

test('what the phone kept from yesterday never takes the place of the server’s answer, what is saved now comes into it', async () => {
  const [kept, paid, gone] = debts(['kept', 100], ['paid', 200], ['gone', 300]) as [Debt, Debt, Debt];
  const { own, found } = openCard(
    whole(debts(['kept', 50], ['paid', 200], ['gone', 300], ['colleague', 70])),
  );
  own.next(part(kept, paid, gone));
  await vi.advanceTimersByTimeAsync(300);
  own.next(part(kept, { id: 'paid', left: 0 }));
  // The line is lost before the phone has heard the rest.
  own.next({ records: [kept, { id: 'paid', left: 0 }], isComplete: false });
  expect(found).toEqual([
    'kept 100, paid 200, gone 300',
    'kept 50, paid 200, gone 300, colleague 70',
    'paid 0, kept 50, colleague 70',
    'paid 0, kept 50, colleague 70',
  ]);
  own.next(onPhone);
  expect(found.at(-1)).toBe('phone 1');
});

test('a late answer of the server never replaces the phone’s own', async () => {
  const { own, askServer, found } = openCard();
  askServer.mockImplementation(() => new Promise((done) => setTimeout(() => done(onServer), 1_000)));
  await vi.advanceTimersByTimeAsync(500);
  own.next(onPhone);
  await vi.advanceTimersByTimeAsync(2_000);
  expect(found).toEqual(['phone 1']);
});
