import { expect, test, vi } from 'vitest';
import { refreshTimes } from '#/app/dashboard/refreshTimes';

const phone = vi.hoisted(() => {
  const told: { [event: string]: () => void } = {};
  const listen = (event: string) => (run: () => void) => {
    told[event] = run;
    return () => {};
  };
  return { told, listen };
});
vi.mock('#/platform/lifecycle', () => ({ onForeground: phone.listen('isLookedAt') }));
vi.mock('#/platform/connection', () => ({ onConnection: phone.listen('isConnected') }));

test('a connection that is back is no matter of a minute, a glance at the phone is', () => {
  vi.useFakeTimers();
  let times = 0;
  refreshTimes.subscribe(() => times++);
  const after = (seconds: number) => {
    vi.advanceTimersByTime(seconds * 1000);
    return times;
  };
  expect(after(10)).toBe(1);
  phone.told.isLookedAt!();
  expect(after(10)).toBe(1);
  phone.told.isConnected!();
  phone.told.isConnected!();
  expect(after(3)).toBe(2);
  expect(after(900)).toBe(3);
});
