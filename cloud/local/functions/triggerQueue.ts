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
  const newer = file.prepare<[number], StoredEvent>('SELECT * FROM events WHERE id > ? ORDER BY id');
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

  async function handle({ id, time, writer, path, before, after }: StoredEvent) {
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

  const lines = new Map<string, Promise<void>>();
  let stopped = false;
  function enqueue(event: StoredEvent, pause = shortestPause) {
    const business = businessOf(event.path);
    const line = (lines.get(business) ?? Promise.resolve())
      // After a long list of changes others are served in between.
      .then(() => setImmediate())
      .then(() => (stopped ? undefined : handle(event)))
      .catch(() => {
        setTimeout(enqueue, pause, event, Math.min(2 * pause, longestPause)).unref();
      })
      .then(() => {
        if (lines.get(business) === line) lines.delete(business);
      });
    lines.set(business, line);
  }
  let lastSeen = 0;
  function lineUp() {
    for (const event of newer.all(lastSeen)) {
      lastSeen = event.id;
      enqueue(event);
    }
  }
  const stopListening = store.onCommit(lineUp);
  lineUp();

  /** Until nothing is left that follows from what was written so far. */
  async function idle() {
    while (lines.size > 0) await Promise.all(lines.values());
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
