import { collectionOf, pathOfName } from '#cloud/local/documents/names';
import type {
  Aggregation,
  Change,
  DocumentStore,
  Filter,
  Micros,
  QueryTarget,
  StoredDocument,
  WireValue,
  WireWrite,
} from '#cloud/local/documents/types';
import { limits } from '#cloud/local/limits';
import { compileRules } from '#cloud/local/rules/compile';
import {
  authOf,
  documentsRoot,
  documentValue,
  Judgement,
  Reads,
  type Visit,
} from '#cloud/local/rules/judgement';
import type { Method } from '#cloud/local/rules/parse';
import { exhausted, FixedFields, PlainMap, Timestamp, type Value } from '#cloud/local/rules/values';
import type { SignedIn } from '#cloud/local/signedIn';
import { PreconditionFailure, StatusError } from '#cloud/local/status';

/**
 * Judges what a person asks of the documents: PERMISSION_DENIED is thrown. Who may read is told on which other
 * documents that hangs.
 */
export interface Guard {
  read(path: string, by: SignedIn | undefined): string[];
  /** Judged once, from the query alone. A count, sum or average needs the same right as the list. */
  query(target: QueryTarget, by: SignedIn | undefined, aggregations?: Aggregation[]): string[];
  /** Made for `CommitOptions.check`, inside the transaction. */
  write(changes: Change[], writes: WireWrite[], time: Micros, by: SignedIn | undefined): void;
}

/** What the rules need to read themselves: the caller's and the business's document. */
export type Documents = Pick<DocumentStore, 'get'>;

/** Documents that rules may read, as on the hosted cloud: for one document or list, and for a whole batch. */
const mostReads = { one: 10, batch: 20 };

/** Throws `RulesError` when the rules hold anything that isn't understood. */
export function openGuard(documents: Documents, rules: string): Guard {
  const blocks = compileRules('cloud.firestore', rules, 'firestore.rules');

  function visit(by: SignedIn | undefined, time: Micros, reads: Reads): Visit {
    return { auth: authOf(by), time: new Timestamp(time), reads, most: mostReads.one };
  }
  function ask(visit: Visit, method: Method, path: (string | undefined)[], resource: Value, coming?: Value) {
    const segments = [...documentsRoot.split('/').slice(0, -1), ...path];
    // Only the path: "create" or "update" would tell a stranger whether there is such a document.
    judge(new Judgement(visit, method, segments, resource, coming), blocks, path.join('/'));
  }

  return {
    read(path, by) {
      const reads = new Reads(documents.get.bind(documents), mostReads.one);
      ask(visit(by, Date.now() * 1000, reads), 'get', path.split('/'), documentValue(documents.get(path)));
      return reads.paths;
    },

    query({ parent, query }, by) {
      const from = query.from?.[0];
      if (!from || from.allDescendants || query.from!.length > 1) refuse('list across collections');
      const path = [...(parent ? parent.split('/') : []), from.collectionId, undefined];
      const reads = new Reads(documents.get.bind(documents), mostReads.one);
      const asking = visit(by, Date.now() * 1000, reads);
      const kinds = fixedFields(query.where);
      if (!kinds.length || kinds.length > limits.alternatives)
        refuse('list with no or too many alternatives');
      for (const fixed of kinds) {
        ask(asking, 'list', path, new PlainMap({ data: new FixedFields(fixed) }));
      }
      return reads.paths;
    },

    write(changes, writes, time, by) {
      const changed = new Map(changes.map((change) => [change.path, change]));
      const fetch = (path: string, after: boolean): StoredDocument | undefined => {
        const change = changed.get(path);
        return change ? change[after ? 'after' : 'before'] : documents.get(path);
      };
      const asking = visit(by, time, new Reads(fetch, mostReads.batch));
      for (const { path, before, after } of changes) {
        const method = after ? (before ? 'update' : 'create') : 'delete';
        ask(asking, method, path.split('/'), documentValue(before), after && documentValue(after));
      }
      // What a write leaves as it was is asked for all the same: else a payment sent twice would pass, and
      // whoever guesses a price would learn from the answer that he was right.
      const judged = new Set(changed.keys());
      for (const { update, delete: deleted, verify } of writes) {
        const path = pathOfName(update?.name ?? deleted ?? verify);
        if (judged.has(path)) continue;
        judged.add(path);
        const document = documentValue(documents.get(path));
        if (verify) ask(asking, 'get', path.split('/'), document);
        else if (document) ask(asking, 'update', path.split('/'), document, document);
        else ask(asking, 'delete', path.split('/'), document);
      }
    },
  };
}

export function judge(judgement: Judgement, blocks: ReturnType<typeof compileRules>, what: string) {
  try {
    if (judgement.allows(blocks)) return;
  } catch (reason) {
    if (reason !== exhausted) throw reason;
    refuse(`${what}: ${exhausted.reason}`);
  }
  refuse(what);
}

const refusalOf = (what: string) =>
  new StatusError('PERMISSION_DENIED', `Refused by the access rules: ${what}`);

function refuse(what: string): never {
  throw refusalOf(what);
}

/** What a person may hear of a write that failed: whether a document exists is nothing for strangers. */
export function toldOf(failure: unknown, guard: Guard, by: SignedIn | undefined): unknown {
  if (!(failure instanceof PreconditionFailure)) return failure;
  // Who may see the business, say, knows what lies below: his own visit may have been deleted.
  for (let path = failure.path; path; path = collectionOf(collectionOf(path))) {
    try {
      guard.read(path, by);
      return failure;
    } catch {}
  }
  return refusalOf(failure.path);
}

type Fixed = ReadonlyMap<string, WireValue>;

/**
 * What a query says of its documents: one entry for each kind of document that it can find. A rule has to
 * hold for all of them.
 */
function fixedFields(filter: Filter | undefined): Fixed[] {
  const nothing: Fixed[] = [new Map()];
  if (!filter) return nothing;
  // With two kinds in one filter, the store could follow one while the rules looked at the other.
  if (Object.keys(filter).length !== 1) refuse('list by an ambiguous filter');
  if ('unaryFilter' in filter) {
    const { field, op } = filter.unaryFilter;
    return op === 'IS_NULL' ? [new Map([[field.fieldPath, { nullValue: null }]])] : nothing;
  }
  if ('fieldFilter' in filter) {
    const { field, op, value } = filter.fieldFilter;
    if (op === 'EQUAL') return [new Map([[field.fieldPath, value]])];
    if (op !== 'IN' || !('arrayValue' in value)) return nothing;
    return (value.arrayValue.values ?? []).map((item) => new Map([[field.fieldPath, item]]));
  }
  const { op, filters } = filter.compositeFilter;
  if (op === 'OR') return filters.flatMap(fixedFields);
  return filters.map(fixedFields).reduce((sum, next) => {
    if (sum.length * next.length > limits.alternatives) refuse('list with too many alternatives');
    return sum.flatMap((one) => next.map((two) => new Map([...one, ...two])));
  }, nothing);
}
