import { readInput } from '#cloud/local/documents/names';
import { PreparedQuery } from '#cloud/local/documents/query';
import type { QueryTarget } from '#cloud/local/documents/types';

/** A query as somebody sent it, checked before anybody judges or answers it. */
export function targetOf(parent: string, query: QueryTarget['query']): QueryTarget {
  const target = { parent, query };
  readInput(() => new PreparedQuery(target));
  return target;
}
