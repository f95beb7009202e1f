import { setImmediate } from 'node:timers/promises';
import type { Moment, QueryDocumentSnapshot } from '#cloud/functions/cloud';
import { compareTexts } from '#cloud/local/documents/compareValues';
import { ServerQuery } from '#cloud/local/documents/database';
import { collectionOf } from '#cloud/local/documents/names';
import type { DocumentStore, StoredDocument } from '#cloud/local/documents/types';

/** Few enough that nobody notices the pause in which they are read. */
const pageSize = 200;

/** Reads the disk as it is by then, and puts back what was changed since the beginning. */
export function openMoment(store: DocumentStore): Moment {
  const before = new Map<string, StoredDocument | undefined>();
  const end = store.withinCommit(({ changes }) => {
    for (const change of changes) if (!before.has(change.path)) before.set(change.path, change.before);
  });

  /** The next ones of a collection behind `after`, and the last path that was looked at, if there may be more. */
  function pageOf(collection: string, after: string) {
    const found = store.page(collection, after, pageSize);
    const until = found.length < pageSize ? undefined : found.at(-1)!.path;
    const documents = found.filter(({ path }) => !before.has(path));
    for (const [path, document] of before) {
      const isHere =
        collectionOf(path) === collection &&
        compareTexts(path, after) > 0 &&
        (until === undefined || compareTexts(path, until) <= 0);
      if (document && isHere) documents.push(document);
    }
    return { documents, until };
  }

  return {
    end,
    async *pages(list) {
      if (!(list instanceof ServerQuery)) throw new TypeError('This query belongs to another database.');
      const { parent, query } = list.target;
      const collection = `${parent}${parent && '/'}${query.from![0]!.collectionId}`;
      for (let after: string | undefined = ''; after !== undefined; ) {
        const { documents, until } = pageOf(collection, after);
        const members = documents.filter((document) => store.matches(list.target, document));
        yield list.snapshotOf(members).docs as QueryDocumentSnapshot[];
        after = until;
        await setImmediate();
      }
    },
  };
}
