import { addDays, atTime } from '#/kit/text/calendar';
import type { Cloud } from '#cloud/functions/cloud';
import type { Daily } from '#cloud/functions/daily';
import type { DatabaseFile } from '#cloud/local/databaseFile';

/** When this work was due last: today at its hour, or yesterday. */
export function lastDue(at: string, now: Date): Date {
  const [hour = 0, minute] = at.split(':').map(Number);
  const today = atTime(now, hour, minute);
  return today <= now ? today : atTime(addDays(now, -1), hour, minute);
}

/** Does the daily work at its hour. What fell into a time when the server was off is done once, at its start. */
export function startDailyClock(file: DatabaseFile, dailies: readonly Daily[], cloudNow: () => Cloud) {
  file.exec('CREATE TABLE IF NOT EXISTS dailyWork (name TEXT PRIMARY KEY, doneAt INTEGER NOT NULL) STRICT');
  const doneAt = file.prepare<[string], number>('SELECT doneAt FROM dailyWork WHERE name = ?').pluck();
  const keep = file.prepare('INSERT OR REPLACE INTO dailyWork VALUES (?, ?)');

  let round: Promise<void> | undefined;
  async function doWhatIsDue() {
    for (const { name, at, mayEndServer, bringsUpToDate, run } of dailies) {
      const cloud = cloudNow();
      const now = cloud.now.getTime();
      // A time still to come was noted while the clock of the machine was wrong.
      const isOfToday = (time = 0) => time >= lastDue(at, cloud.now).getTime() && time <= now;
      const done = doneAt.get(name);
      if (isOfToday(done)) continue;
      if (mayEndServer) {
        const begun = `${name} begun`;
        // The second time counts as done before it begins: a server that it ends can then be started.
        keep.run(isOfToday(doneAt.get(begun)) ? name : begun, now);
      }
      try {
        // At the very first start nothing was missed: a backup of no account would pass for a good one.
        if (done !== undefined || bringsUpToDate) await run(cloud);
      } catch (error) {
        console.error(`Daily work ${name} failed:`, error);
      }
      // Failed work waits for the next day too: its cause is rarely gone a minute later.
      keep.run(name, now);
    }
  }
  const look = () => {
    round ??= doWhatIsDue()
      .catch((error) => console.error('The daily work could not be noted:', error))
      .finally(() => {
        round = undefined;
      });
    return round;
  };
  const timer = setInterval(look, 60_000);
  return {
    /** The first round; later ones come by themselves. */
    ready: look(),
    /** Does what is due now, if it isn't being done already. */
    look,
    async stop() {
      clearInterval(timer);
      await round;
    },
  };
}
