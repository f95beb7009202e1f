import { NEVER, of } from 'rxjs';
import { expect, onTestFinished, test, vi } from 'vitest';
import { writesUnderway } from '#/data/line/afterWrites';
import { storeLine } from '#/data/line/StoreLine';
import { serverFirst } from '#/data/line/serverFirst';

const phone = vi.hoisted(() => ({ waits: false }));
vi.mock('#/data/store', () => ({ somethingWaits: async () => phone.waits }));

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
});
