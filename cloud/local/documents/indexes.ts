import { type Condition, isInequality } from '#cloud/local/documents/filters';
import { ordersOf } from '#cloud/local/documents/query';
import type { Aggregation, Filter, StructuredQuery } from '#cloud/local/documents/types';
import { StatusError } from '#cloud/local/status';
import declared from '#cloud/rules/firestore.indexes.json';

/*
 * Our server would find everything without an index. It refuses what the hosted cloud refuses, so that a missing
 * one shows here and not on the day of the move.
 */

interface IndexField {
  fieldPath: string;
  order?: string;
  arrayConfig?: string;
}

export function requireIndex(query: StructuredQuery, aggregations: Aggregation[] = []): void {
  const { collectionId, allDescendants } = query.from![0]!;
  const scope = allDescendants ? 'COLLECTION_GROUP' : 'COLLECTION';
  for (const conditions of alternatives(query.where)) {
    const filtered = conditions.filter((condition) => !isInequality(condition)).map(indexFieldOf);
    const sorted = sortedFields(query, aggregations).filter(
      ({ fieldPath }) => !filtered.some((field) => field.order && field.fieldPath === fieldPath),
    );
    const needed = [...filtered, ...sorted];
    // Every field has an index of its own; those of filters without an order are merged.
    const isSimple = sorted.length === 0 || needed.length === 1;
    const isServed = isSimple
      ? needed.every(({ fieldPath }) => hasFieldIndex(collectionId, fieldPath, scope))
      : isCovered(indexesOf(collectionId, scope), filtered, sorted);
    if (isServed) continue;
    const fields = needed.map(({ fieldPath, order, arrayConfig }) => `${fieldPath} ${order ?? arrayConfig}`);
    throw new StatusError(
      'FAILED_PRECONDITION',
      `The query requires an index: ${collectionId} (${fields.join(', ')}), scope ${scope}. Add it to firestore.indexes.json.`,
    );
  }
}

/** The conditions that hold together, once for each way through the "or"s. */
function alternatives(filter: Filter | undefined): Condition[][] {
  if (!filter) return [[]];
  if ('fieldFilter' in filter) return [[filter.fieldFilter]];
  if ('unaryFilter' in filter) return [[filter.unaryFilter]];
  const { op, filters } = filter.compositeFilter;
  const parts = filters.map(alternatives);
  if (op === 'OR') return parts.flat();
  return parts.reduce((all, part) => all.flatMap((left) => part.map((right) => [...left, ...right])));
}

const indexFieldOf = ({ field: { fieldPath }, op }: Condition): IndexField =>
  op.startsWith('ARRAY_') ? { fieldPath, arrayConfig: 'CONTAINS' } : { fieldPath, order: 'ASCENDING' };

/** What the index must end in: the order of the result, then the summed fields. */
function sortedFields(query: StructuredQuery, aggregations: Aggregation[]): IndexField[] {
  const orders = ordersOf(query);
  // Each index ends in the name, in the direction of its last field.
  if (orders.length < 2 || orders.at(-1)!.sign === orders.at(-2)!.sign) orders.pop();
  const fields = orders.map(({ fieldPath, sign }): IndexField => {
    return { fieldPath, order: sign > 0 ? 'ASCENDING' : 'DESCENDING' };
  });
  for (const { sum, avg } of aggregations) {
    const fieldPath = (sum ?? avg)?.field.fieldPath;
    if (fieldPath && !fields.some((field) => field.fieldPath === fieldPath)) {
      fields.push({ fieldPath, order: 'ASCENDING' });
    }
  }
  return fields;
}

const indexesOf = (collectionId: string, scope: string): IndexField[][] =>
  declared.indexes
    .filter((index) => index.collectionGroup === collectionId && index.queryScope === scope)
    .map(({ fields }) => fields);

function hasFieldIndex(collectionId: string, fieldPath: string, scope: string): boolean {
  const own = declared.fieldOverrides.find(
    (override) => override.collectionGroup === collectionId && override.fieldPath === fieldPath,
  );
  return own ? own.indexes.some(({ queryScope }) => queryScope === scope) : scope === 'COLLECTION';
}

/** Indexes with the same end are merged, so that together they may cover the filters. */
function isCovered(indexes: IndexField[][], filtered: IndexField[], sorted: IndexField[]): boolean {
  const usable = indexes.filter((fields) => {
    const [start, end] = [fields.slice(0, -sorted.length), fields.slice(-sorted.length)];
    const isInOrder = sorted.every(
      ({ fieldPath, order }, i) => end[i]?.fieldPath === fieldPath && end[i].order === order,
    );
    return isInOrder && start.every((field) => filtered.some((filter) => serves(field, filter)));
  });
  if (filtered.length === 0) return usable.length > 0;
  return filtered.every((filter) => usable.some((fields) => fields.some((field) => serves(field, filter))));
}

const serves = (field: IndexField, filter: IndexField) =>
  field.fieldPath === filter.fieldPath && field.arrayConfig === filter.arrayConfig;
