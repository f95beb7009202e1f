import { setImmediate } from 'node:timers/promises';
import type { Cloud } from '#cloud/functions/cloud';
import { handleAll, placeIn, type Trigger } from '#cloud/functions/trigger';
import type { DatabaseFile } from '#cloud/local/databaseFile';
import { readableFields } from '#cloud/local/documents/plainValues';
import type { Commit, DocumentStore, Micros, WireFields } from '#cloud/local/documents/types';

interface StoredEvent {
  id: number;
  time: Micros;
  writer: string;
  path: string;
  before: string | null;
  after: string | null;
}

/** Milliseconds until what failed is tried again: a full disk or a changed document may have been the reason. */
const shortestPause = 10_000;
const longestPause = 3600_000;

/**
 * Runs the triggers after each commit: in its order, one event at a time for each business. An event is kept
 * in the same transaction as the commit that caused it, and goes when all its triggers are through. What failed
 * is tried again, what a crash left over runs at the next start.
 */
export function startTriggers(
  file: DatabaseFile,
  store: DocumentStore,
  triggers: readonly Trigger[],
  cloudAt: (now: Date) => Cloud,
) {
  file.exec(`CREATE TABLE IF NOT EXISTS events (
    id INTEGER PRIMARY KEY AUTOINCREMENT,
    time INTEGER NOT NULL,
    writer TEXT NOT NULL,
    path TEXT NOT NULL,
    before TEXT,
    after TEXT
  ) STRICT`);
  const keep = file.prepare('INSERT INTO events (time, writer, path, before, after) VALUES (?, ?, ?, ?, ?)');
  const newer = file.prepare<[number], Pick<StoredEvent, 'id' | 'path'>>(
    'SELECT id, path FROM events WHERE id > ? ORDER BY id',
  );
  const find = file.prepare<[number], StoredEvent>('SELECT * FROM events WHERE id = ?');
  const forget = file.prepare('DELETE FROM events WHERE id = ?');

  const isWatched = (path: string) => triggers.some(({ documents }) => placeIn(documents, path));

  const stopKeeping = store.withinCommit(({ changes, time, by, quiet }: Commit) => {
    if (quiet) return;
    for (const { path, before, after } of changes) {
      if (!isWatched(path)) continue;
      keep.run(
        time,
        by,
        path,
        before ? JSON.stringify(before.fields) : null,
        after ? JSON.stringify(after.fields) : null,
      );
    }
  });

  async function handle(id: number) {
    const { time, writer, path, before, after } = find.get(id)!;
    const event = {
      id: `${time}_${id}`,
      by: writer,
      path,
      before: fieldsOf(before),
      after: fieldsOf(after),
    };
    await handleAll(triggers, event, cloudAt(new Date(time / 1000)));
    forget.run(id);
  }

  /** For each business what waits, by number: many thousand events with their records would fill the memory. */
  const lines = new Map<string, { waiting: number[]; end: Promise<void> }>();
  /** How long what has failed waits next time. */
  const pauses = new Map<number, number>();
  let stopped = false;
  function enqueue(id: number, business: string) {
    const line = lines.get(business);
    if (line) return void line.waiting.push(id);
    const waiting = [id];
    lines.set(business, { waiting, end: handleLine(business, waiting) });
  }
  async function handleLine(business: string, waiting: number[]) {
    // Also what joins the line meanwhile.
    for (const id of waiting) {
      // After a long list of changes others are served in between.
      await setImmediate();
      if (stopped) break;
      try {
        await handle(id);
        pauses.delete(id);
      } catch {
        const pause = pauses.get(id) ?? shortestPause;
        pauses.set(id, Math.min(2 * pause, longestPause));
        setTimeout(enqueue, pause, id, business).unref();
      }
    }
    lines.delete(business);
  }
  let lastSeen = 0;
  function lineUp() {
    for (const { id, path } of newer.iterate(lastSeen)) {
      lastSeen = id;
      enqueue(id, businessOf(path));
    }
  }
  const stopListening = store.onCommit(lineUp);
  lineUp();

  /** Until nothing is left that follows from what was written so far. */
  async function idle() {
    while (lines.size > 0) await Promise.all([...lines.values()].map(({ end }) => end));
  }
  return {
    idle,
    async stop() {
      stopped = true;
      stopListening();
      await idle();
      stopKeeping();
    },
  };
}

const businessOf = (path: string) => (path.startsWith('users/') ? path.split('/')[1]! : '');

const fieldsOf = (stored: string | null) =>
  stored === null ? undefined : readableFields(JSON.parse(stored) as WireFields);
