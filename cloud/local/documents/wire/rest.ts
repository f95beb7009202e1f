import { listUpTo, pathOfName, rootOfDatabase } from '#cloud/local/documents/names';
import type { CommitOptions, DocumentStore } from '#cloud/local/documents/types';
import { timeOfMicros } from '#cloud/local/documents/values';
import { batchOf } from '#cloud/local/documents/wire/batchOf';
import { commitAnswer, documentOf } from '#cloud/local/documents/wire/outgoing';
import { targetOf } from '#cloud/local/documents/wire/targetOf';
import { decodedPart, type Route } from '#cloud/local/http/route';
import { type ReadIdentity, whoAsks } from '#cloud/local/http/whoAsks';
import { limits } from '#cloud/local/limits';
import { type Guard, toldOf } from '#cloud/local/rules/guard';
import type { SignedIn } from '#cloud/local/signedIn';
import { StatusError } from '#cloud/local/status';

const address = /^\/v1\/(projects\/[^/]+\/databases\/[^/]+)\/documents((?:\/[^/:]+)*):(\w+)$/;

/** The calls outside the streams: transactions, counts and sums. */
export function documentsRoute(store: DocumentStore, guard: Guard, readIdentity: ReadIdentity): Route {
  // biome-ignore lint/suspicious/noExplicitAny: what a stranger sent; the store checks it.
  type Call = (request: any, root: string, parent: string, by: SignedIn | undefined) => unknown;
  const calls: { [method: string]: Call } = {
    // A transaction reads first and then commits under the condition that nothing has changed since.
    batchGet({ documents }, root, _parent, by) {
      // Each once: a thousand times the same one would be an answer of many megabytes.
      const paths = new Set(listUpTo(limits.names, 'documents', documents).map(pathOfName));
      return [...paths].map((path) => {
        guard.read(path, by);
        const document = store.get(path);
        const readTime = timeOfMicros(store.time);
        return document
          ? { found: documentOf(root, document), readTime }
          : { missing: `${root}/${path}`, readTime };
      });
    },

    commit({ writes }, _root, _parent, by) {
      try {
        const check: CommitOptions['check'] = (...changes) => guard.write(...changes, by);
        return commitAnswer(store.commit(batchOf(writes), { by: by?.uid, check, keepsNoAnswer: true }));
      } catch (failure) {
        throw toldOf(failure, guard, by);
      }
    },

    runQuery({ structuredQuery }, root, parent, by) {
      const target = targetOf(parent, structuredQuery);
      guard.query(target, by);
      const readTime = timeOfMicros(store.time);
      const found = store
        .query(target)
        .map((document) => ({ document: documentOf(root, document), readTime }));
      return found.length > 0 ? found : [{ readTime }];
    },

    runAggregationQuery({ structuredAggregationQuery }, _root, parent, by) {
      const { structuredQuery, aggregations } = Object(structuredAggregationQuery);
      listUpTo(limits.aggregations, 'aggregations', aggregations);
      const target = targetOf(parent, structuredQuery);
      guard.query(target, by, aggregations);
      const aggregateFields = store.aggregate(target, aggregations);
      return [{ result: { aggregateFields }, readTime: timeOfMicros(store.time) }];
    },
  };

  return async (exchange) => {
    const [, encodedDatabase, encodedParent, method] = address.exec(exchange.url.pathname) ?? [];
    if (!encodedDatabase || exchange.method !== 'POST') return false;
    if (!Object.hasOwn(calls, method!)) throw new StatusError('UNIMPLEMENTED', 'There is no such call.');
    const by = whoAsks(exchange.token, readIdentity);
    const request = Object(await exchange.json(limits.batchRequest));
    const root = rootOfDatabase(decodedPart(encodedDatabase));
    exchange.sendJson(calls[method!]!(request, root, decodedPart(encodedParent!).slice(1), by));
    return true;
  };
}
