import type { Excerpt } from '#cloud/local/documents/excerpts';
import { collectionOf, pathOfName, refuse } from '#cloud/local/documents/names';
import { PreparedQuery } from '#cloud/local/documents/query';
import type {
  Change,
  DocumentStore,
  Micros,
  QueryTarget,
  StoredDocument,
  StructuredQuery,
} from '#cloud/local/documents/types';
import { targetOf } from '#cloud/local/documents/wire/targetOf';
import type { Guard } from '#cloud/local/rules/guard';
import type { SignedIn } from '#cloud/local/signedIn';

/** What a list or a single document on a screen asks to be kept up to date. */
export interface Target {
  /** The document, the collection, or "**" and the name of all collections that it looks at. */
  readonly place: string;
  /** Throws when the person may not see it. Gives the documents on which that hangs. */
  judge(guard: Guard, by: SignedIn | undefined): string[];
  /** All that belongs to it now, or only the news since an earlier time. */
  start(since: Micros | undefined): Start;
  /** What these changes, all at its place, mean for it. */
  follow(changes: Change[]): News;
}
export interface News {
  shown: StoredDocument[];
  /** `document` is its newest content, `undefined` when it was deleted. */
  hidden: { path: string; document: StoredDocument | undefined }[];
}
export interface Start extends News {
  /** The client's old copy must go: what left it since can't be told. */
  reset: boolean;
  /** Lets the client notice that something else is missing or too many. */
  count: number | undefined;
}

/** More than these are cheaper left to the count: if one of them was in the list, the client asks anew. */
const fewHidden = 100;

export function openTarget(store: DocumentStore, request: { [key: string]: unknown }): Target {
  const { documents, query } = request as {
    documents?: { documents: string[] };
    query?: { parent: string; structuredQuery: StructuredQuery };
  };
  if (documents?.documents?.length === 1) return documentTarget(store, pathOfName(documents.documents[0]));
  if (!query) return refuse('A target needs one document or a query.');
  const target = targetOf(pathOfName(query.parent), query.structuredQuery);
  return target.query.limit || target.query.offset ? windowTarget(store, target) : listTarget(store, target);
}

function documentTarget(store: DocumentStore, path: string): Target {
  return {
    place: path,
    // Its own content can decide that somebody else is to see it now.
    judge: (guard, by) => [path, ...guard.read(path, by)],
    start(since) {
      const document = store.get(path);
      const gone = since !== undefined && !document;
      return {
        shown: document ? [document] : [],
        hidden: gone ? [{ path, document }] : [],
        reset: false,
        count: undefined,
      };
    },
    follow(changes) {
      const { after } = changes.at(-1)!;
      return after ? { shown: [after], hidden: [] } : { shown: [], hidden: [{ path, document: after }] };
    },
  };
}

/** Paths of what changed or went at the target's place, `undefined` when that can't be told. */
function changedSince(store: DocumentStore, target: QueryTarget, since: Micros | undefined) {
  // A time still to come is that of a database which has since been replaced by an older one.
  if (since === undefined || since > store.time) return undefined;
  const changed = store.changedSince(target, since);
  return changed && new Set(changed);
}

const wholeList = (documents: StoredDocument[], since: Micros | undefined): Start => ({
  shown: documents,
  hidden: [],
  reset: since !== undefined,
  count: undefined,
});

/** Each changed document is judged for itself. `count`: how many the list has now. */
function newsOf(store: DocumentStore, target: QueryTarget, changed: Set<string>, count: number): Start {
  const shown: StoredDocument[] = [];
  const hidden: News['hidden'] = [];
  for (const path of changed) {
    const document = store.get(path);
    if (document && store.matches(target, document)) shown.push(document);
    else hidden.push({ path, document });
  }
  return { shown, hidden: hidden.length <= fewHidden ? hidden : [], reset: false, count };
}

/** A query without a limit: each document is judged for itself, so nothing about the list is remembered. */
function listTarget(store: DocumentStore, target: QueryTarget): Target {
  return {
    place: placeOf(target),
    judge: (guard, by) => guard.query(target, by),
    start(since) {
      const changed = changedSince(store, target, since);
      if (!changed) return wholeList(store.query(target), since);
      const { count } = store.aggregate(target, [{ alias: 'count', count: {} }]);
      return newsOf(store, target, changed, Number((count as { integerValue: string }).integerValue));
    },
    follow(changes) {
      const news: News = { shown: [], hidden: [] };
      for (const { path, before, after } of changes) {
        if (after && store.matches(target, after)) news.shown.push(after);
        else if (before && store.matches(target, before)) news.hidden.push({ path, document: after });
      }
      return news;
    },
  };
}

/**
 * A query with a limit. What it looks at of each document of the result is remembered: nearly always that tells what a
 * change means for it. Only where a full one loses a document is the next looked for.
 */
function windowTarget(store: DocumentStore, target: QueryTarget): Target {
  const query = new PreparedQuery(target);
  let inside = new Map<string, Excerpt>();
  const remember = (documents: Excerpt[]) => {
    inside = new Map(documents.map((document) => [document.path, query.excerptOf(document)]));
  };
  /** The result among what is known, `undefined` when others may belong to it. */
  const resultAmong = (changed: Map<string, Change>): Excerpt[] | undefined => {
    if (target.query.offset) return undefined;
    const unchanged = [...inside.values()].filter(({ path }) => !changed.has(path));
    const news = [...changed.values()].flatMap(({ after }) => (after && query.matches(after) ? after : []));
    const result = query.answer([{ documents: [...unchanged, ...news] }]);
    if (inside.size < query.limit) return result;
    const last = result[query.limit - 1];
    return last && !changed.has(last.path) ? result : undefined;
  };
  return {
    place: placeOf(target),
    judge: (guard, by) => guard.query(target, by),
    start(since) {
      const documents = store.query(target);
      remember(documents);
      const changed = changedSince(store, target, since);
      // Whoever came back to a list that was full meanwhile may lack an old document that moved up.
      const hadRoom = changed && !target.query.offset && documents.length + changed.size <= query.limit;
      return hadRoom ? newsOf(store, target, changed, documents.length) : wholeList(documents, since);
    },
    follow(changes) {
      const concerns = ({ path, after }: Change) => inside.has(path) || (after && query.matches(after));
      if (!changes.some(concerns)) return { shown: [], hidden: [] };
      const changed = new Map(changes.map((change) => [change.path, change]));
      const before = inside;
      remember(resultAmong(changed) ?? store.query(target));
      // All lists are told of the same document, so that it travels once.
      const documentAt = (path: string) => (changed.has(path) ? changed.get(path)!.after : store.get(path));
      const arrived = [...inside.keys()].filter((path) => changed.has(path) || !before.has(path));
      const left = [...before.keys()].filter((path) => !inside.has(path));
      return {
        shown: arrived.flatMap((path) => documentAt(path) ?? []),
        hidden: left.map((path) => ({ path, document: documentAt(path) })),
      };
    },
  };
}

function placeOf({ parent, query }: QueryTarget): string {
  const { collectionId, allDescendants } = query.from?.[0] ?? refuse('A query needs a collection.');
  return allDescendants ? `**/${collectionId}` : `${parent}${parent && '/'}${collectionId}`;
}

/** The places from which a document is seen. */
export function placesOf(path: string): string[] {
  const collection = collectionOf(path);
  return [path, collection, `**/${collection.slice(collection.lastIndexOf('/') + 1)}`];
}
