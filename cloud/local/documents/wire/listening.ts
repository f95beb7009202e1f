import { collectionOf, rootOfDatabase } from '#cloud/local/documents/names';
import type { Change, Commit, DocumentStore, Micros, StoredDocument } from '#cloud/local/documents/types';
import { checkedTime, microsOfTime, timeOfMicros } from '#cloud/local/documents/values';
import type { OpenStream } from '#cloud/local/documents/wire/channel';
import { documentOf } from '#cloud/local/documents/wire/outgoing';
import type { ResumeTokens } from '#cloud/local/documents/wire/resumeTokens';
import type { Outlet } from '#cloud/local/documents/wire/session';
import {
  type News,
  openTarget,
  placesOf,
  type Start,
  type Target,
} from '#cloud/local/documents/wire/targets';
import type { Guard } from '#cloud/local/rules/guard';
import type { SignedIn } from '#cloud/local/signedIn';
import { StatusError, statusNumbers } from '#cloud/local/status';

/** One client's stream of live lists. */
interface Listener {
  by: SignedIn | undefined;
  outlet: Outlet;
  /** What stands before each path in this client's names. */
  root: string;
  followers: Map<number, Follower>;
}
interface Follower {
  id: number;
  listener: Listener;
  target: Target;
  /** The documents on which it hangs that this client may see the target. */
  grounds: string[];
}

/** After one commit the next ones are told together: an upload causes a hundred, and each costs a phone as much as many. */
const gathering = 50;

/** Numbers that count up in everyday work and that no right hangs on. */
const countersOfUser = ['sonFormNo', 'sonTeklifNo'];

/**
 * Keeps everybody's lists up to date. Who looks at a place is known by the place, so a commit costs nothing to
 * those who look elsewhere.
 */
export function openListening(
  store: DocumentStore,
  guard: Guard,
  resumeTokens: ResumeTokens,
): { openStream: OpenStream; close(): void } {
  const watched = new Map<string, Set<Follower>>();
  const hanging = new Map<string, Set<Follower>>();
  let gathered: Commit[] = [];
  let pause: NodeJS.Timeout | undefined;
  const tellGathered = () => {
    if (gathered.length === 0) return;
    const all = together(gathered);
    gathered = [];
    tell(all);
  };
  const endPause = () => {
    pause = gathered.length > 0 ? setTimeout(endPause, gathering) : undefined;
    tellGathered();
  };
  const stopHearing = store.onCommit((commit) => {
    if (commit.since !== undefined) return catchUp(commit.since);
    judgeAgain(commit);
    gathered.push(commit);
    if (pause) return;
    tellGathered();
    pause = setTimeout(endPause, gathering);
  });
  const close = () => {
    clearTimeout(pause);
    stopHearing();
  };

  const openStream: OpenStream = (outlet, by) => {
    const listener: Listener = { by, outlet, root: '', followers: new Map() };
    return {
      receive(message) {
        const { database, addTarget, removeTarget } = Object(message);
        if (database) listener.root = rootOfDatabase(database);
        if (addTarget) add(listener, addTarget);
        if (removeTarget) {
          forget(listener.followers.get(removeTarget));
          sendTarget(listener, 'REMOVE', removeTarget);
        }
      },
      end() {
        for (const follower of listener.followers.values()) forget(follower);
      },
    };
  };

  function add(listener: Listener, request: { [key: string]: unknown }) {
    const id = Number(request.targetId);
    forget(listener.followers.get(id));
    // A list that begins now has these changes.
    tellGathered();
    try {
      const target = openTarget(store, request);
      const follower = { id, listener, target, grounds: target.judge(guard, listener.by) };
      const since = sinceOf(request);
      // Anybody can name a moment that this database doesn't know, and all phones would load everything anew.
      if (since?.isOurs && listener.by) store.recognise(since.time);
      const start = target.start(since?.time);
      listener.followers.set(id, follower);
      join(watched, target.place, follower);
      for (const ground of follower.grounds) join(hanging, ground, follower);

      sendTarget(listener, 'ADD', id);
      sendStart(follower, start);
    } catch (error) {
      refuse(listener, id, error);
    }
  }

  function sendStart({ id, listener }: Follower, start: Start) {
    if (start.reset) sendTarget(listener, 'RESET', id);
    sendNews(listener, store.time, [[id, start]]);
    sendTarget(listener, 'CURRENT', id, snapshotAt(store.time));
    // Only after CURRENT: before it the client would look up every single document.
    if (start.count !== undefined) listener.outlet.send({ filter: { targetId: id, count: start.count } });
    sendSnapshot(listener, store.time);
  }

  /** As if everybody had been away since then. */
  function catchUp(since: Micros) {
    tellGathered();
    const followers = new Set([...watched.values()].flatMap((some) => [...some]));
    for (const follower of followers) {
      const { target, grounds } = follower;
      // That a document is gone everybody hears who saw it.
      const isGone = grounds.includes(target.place) && !store.get(target.place);
      if (isGone || judgedAgain(follower)) sendStart(follower, target.start(since));
    }
  }

  /** The moment of which a returning client still has the list. */
  function sinceOf({ resumeToken, readTime }: { [key: string]: unknown }) {
    if (resumeToken) return resumeTokens.read(resumeToken);
    return readTime ? { time: microsOfTime(checkedTime(readTime)), isOurs: false } : undefined;
  }

  function forget(follower: Follower | undefined) {
    if (!follower) return;
    const { id, listener, target, grounds } = follower;
    listener.followers.delete(id);
    leave(watched, target.place, follower);
    for (const ground of grounds) leave(hanging, ground, follower);
  }

  /** Ends one list with a reason; the client's others go on. */
  function refuse(listener: Listener, id: number, error: unknown) {
    forget(listener.followers.get(id));
    if (!(error instanceof StatusError)) console.error('A query failed:', error);
    const { status, message } =
      error instanceof StatusError ? error : new StatusError('INVALID_ARGUMENT', 'The query failed.');
    sendTarget(listener, 'REMOVE', id, { cause: { code: statusNumbers[status], message } });
  }

  function tell({ changes, time }: Pick<Commit, 'time' | 'changes'>) {
    const touched = new Map<Listener, Map<Follower, Change[]>>();
    for (const change of changes) {
      for (const place of placesOf(change.path)) {
        for (const follower of watched.get(place) ?? []) {
          const followers = touched.get(follower.listener) ?? new Map<Follower, Change[]>();
          touched.set(follower.listener, followers);
          const itsChanges = followers.get(follower);
          if (itsChanges) itsChanges.push(change);
          else followers.set(follower, [change]);
        }
      }
    }
    for (const [listener, followers] of touched) {
      const news: [number, News][] = [];
      for (const [{ id, target }, itsChanges] of followers) {
        try {
          news.push([id, target.follow(itsChanges)]);
        } catch (error) {
          refuse(listener, id, error);
        }
      }
      sendNews(listener, time, news);
      sendSnapshot(listener, time);
    }
  }

  /** A closed sign-in or a lost right ends its lists at once. */
  function judgeAgain({ changes }: Commit) {
    const concerned = new Set<Follower>();
    for (const change of changes) {
      if (!changesRights(change)) continue;
      for (const follower of hanging.get(change.path) ?? []) {
        // That a document is gone everybody hears who saw it.
        if (change.after || follower.target.place !== change.path) concerned.add(follower);
      }
    }
    for (const follower of concerned) judgedAgain(follower);
  }

  /** False when it has ended. */
  function judgedAgain(follower: Follower): boolean {
    const { id, listener, target, grounds } = follower;
    try {
      follower.grounds = target.judge(guard, listener.by);
      for (const ground of grounds) leave(hanging, ground, follower);
      for (const ground of follower.grounds) join(hanging, ground, follower);
      return true;
    } catch (error) {
      refuse(listener, id, error);
      return false;
    }
  }

  function sendNews(listener: Listener, time: Micros, all: [number, News][]) {
    const { outlet, root, by } = listener;
    const shown = new Map<StoredDocument, { targetIds: number[]; removedTargetIds: number[] }>();
    const entryOf = (document: StoredDocument) => {
      const entry = shown.get(document) ?? { targetIds: [], removedTargetIds: [] };
      shown.set(document, entry);
      return entry;
    };
    for (const [id, news] of all) {
      for (const document of news.shown) entryOf(document).targetIds.push(id);
      for (const { path, document } of news.hidden) {
        if (document && maySee(path, by)) {
          entryOf(document).removedTargetIds.push(id);
        } else {
          // Who lost sight of a document that still exists may see it again unchanged: its present state has to be newer
          // than the client's mark that it is gone.
          const readTime = timeOfMicros(document ? document.updateTime - 1 : time);
          outlet.send({ documentDelete: { document: `${root}/${path}`, readTime, removedTargetIds: [id] } });
        }
      }
    }
    for (const [document, ids] of shown) {
      outlet.send({ documentChange: { document: documentOf(root, document), ...ids } });
    }
  }

  function maySee(path: string, by: SignedIn | undefined): boolean {
    try {
      guard.read(path, by);
      return true;
    } catch {
      return false;
    }
  }

  /** For no target in particular: only this makes the client show what it has received. */
  function sendSnapshot({ outlet }: Listener, time: Micros) {
    outlet.send({ targetChange: { targetChangeType: 'NO_CHANGE', targetIds: [], ...snapshotAt(time) } });
  }

  let lastShown = 0;
  /**
   * Each snapshot has a moment of its own, also while nothing is written: a browser's second tab looks for what is newer
   * than it has seen, and would miss the second of two documents.
   */
  function snapshotAt(time: Micros) {
    lastShown = Math.max(time, lastShown + 1);
    return { readTime: timeOfMicros(lastShown), resumeToken: resumeTokens.tokenOf(time) };
  }

  return { openStream, close };
}

function join(places: Map<string, Set<Follower>>, place: string, follower: Follower) {
  const neighbours = places.get(place);
  if (neighbours) neighbours.add(follower);
  else places.set(place, new Set([follower]));
}

function leave(places: Map<string, Set<Follower>>, place: string, follower: Follower) {
  const neighbours = places.get(place);
  neighbours?.delete(follower);
  if (neighbours?.size === 0) places.delete(place);
}

/** As if they had been one: each document with what it was before them all. */
function together(commits: Commit[]): Pick<Commit, 'time' | 'changes'> {
  const changes = new Map<string, Change>();
  for (const change of commits.flatMap((commit) => commit.changes)) {
    changes.set(change.path, { ...change, before: (changes.get(change.path) ?? change).before });
  }
  return { time: commits.at(-1)!.time, changes: [...changes.values()] };
}

function changesRights({ path, before, after }: Change): boolean {
  if (collectionOf(path) !== 'users') return true;
  const rest = (document: StoredDocument | undefined) =>
    JSON.stringify({ ...document?.fields, ...Object.fromEntries(countersOfUser.map((name) => [name, 0])) });
  return rest(before) !== rest(after);
}

function sendTarget({ outlet }: Listener, type: string, id: number, more = {}) {
  outlet.send({ targetChange: { targetChangeType: type, targetIds: [id], ...more } });
}
