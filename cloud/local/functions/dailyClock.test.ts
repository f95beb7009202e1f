import Database from 'better-sqlite3';
import { afterEach, expect, onTestFinished, test, vi } from 'vitest';
import { lastDue, startDailyClock } from '#cloud/local/functions/dailyClock';

afterEach(() => {
  vi.useRealTimers();
});

test.each([
  ['2026-12-30T01:00:00Z', '2026-12-30T01:00:00Z'],
  ['2026-12-30T00:59:00Z', '2026-12-29T01:00:00Z'],
  ['2026-12-30T22:00:00Z', '2026-12-30T01:00:00Z'],
])('at %s, four o’clock in Turkey was last at %s', (now, due) => {
  expect(lastDue('04:00', new Date(now))).toEqual(new Date(due));
});

test('a backup that ends the server is tried once more, then waits for the next night', async () => {
  const file = new Database(':memory:');
  const begun: string[] = [];
  let isEnough = true;
  const run = ({ now }: { now: Date }) => {
    begun.push(now.toISOString().slice(5, 13));
    return isEnough ? Promise.resolve() : new Promise<void>(() => {});
  };
  const startAt = (now: string) => {
    const work = { name: 'yedek', at: '03:00', mayEndServer: true, run };
    const clock = startDailyClock(file, [work], () => ({ now: new Date(now) }) as never);
    onTestFinished(() => void clock.stop());
    return clock;
  };
  await startAt('2026-12-29T12:00:00Z').ready;
  await startAt('2026-12-30T01:00:00Z').ready;
  isEnough = false;
  for (const hour of ['00', '01', '02', '03']) startAt(`2026-12-31T${hour}:30:00Z`);
  isEnough = true;
  await startAt('2027-01-01T00:00:00Z').ready;
  await startAt('2027-01-01T00:10:00Z').ready;
  expect(begun).toEqual(['12-30T01', '12-31T00', '12-31T01', '01-01T00']);
  file.close();
});

test('daily work is done once a day, and after a stop as soon as the server is back', async () => {
  vi.useFakeTimers({ now: new Date('2026-12-30T00:30:00Z') });
  const file = new Database(':memory:');
  const done: string[] = [];
  const run = async ({ now }: { now: Date }) => void done.push(now.toISOString().slice(5, 16));
  const start = () =>
    startDailyClock(file, [{ name: 'yedek', at: '04:00', run }], () => ({ now: new Date() }) as never);

  const older = { name: 'eskiKayitlar', at: '04:00', bringsUpToDate: true, run };
  await startDailyClock(file, [older], () => ({ now: new Date() }) as never).stop();
  expect(done.splice(0)).toEqual(['12-30T00:30']);
  const first = start();
  await vi.advanceTimersByTimeAsync(24 * 3600_000);
  await first.stop();
  vi.setSystemTime(new Date('2027-01-03T12:00:00Z'));
  const second = start();
  await vi.advanceTimersByTimeAsync(3600_000);
  await second.stop();
  // The clock had run ahead and was set right.
  vi.setSystemTime(new Date('2027-01-01T02:00:00Z'));
  const third = start();
  await third.ready;
  // A full disk stops the note, not the server.
  file.exec("create trigger full before insert on dailyWork begin select raise(abort, 'full'); end");
  const complaints = vi.spyOn(console, 'error').mockImplementation(() => {});
  await vi.advanceTimersByTimeAsync(23 * 3600_000);
  await third.stop();
  expect(complaints).toHaveBeenCalled();
  complaints.mockRestore();
  // Nothing at the very first start.
  expect(done.slice(0, 4)).toEqual(['12-30T01:00', '01-03T12:00', '01-01T02:00', '01-02T01:00']);
  file.close();
});
