import type {
  Aggregation,
  Change,
  DocumentStore,
  Micros,
  QueryTarget,
  WireWrite,
} from '#cloud/local/documents/types.ts';
import type { SignedIn } from '#cloud/local/signedIn.ts';
import { StatusError } from '#cloud/local/status.ts';

/** Judges what a person asks of the documents. Each method returns quietly or throws PERMISSION_DENIED. */
export interface Guard {
  read(path: string, by: SignedIn | undefined): void;
  /** Judged once, from the query alone; pass the aggregations of a count, sum or average. */
  query(target: QueryTarget, by: SignedIn | undefined, aggregations?: Aggregation[]): void;
  /** Made for `CommitOptions.check`, inside the transaction. */
  write(changes: Change[], writes: WireWrite[], time: Micros, by: SignedIn | undefined): void;
}

/** What the rules need to read themselves: the caller's and the business's document. */
export type Documents = Pick<DocumentStore, 'get'>;

export function openGuard(_documents: Documents, _rules: string, _file = 'firestore.rules'): Guard {
  const refuse = () => {
    throw new StatusError('PERMISSION_DENIED', 'No access rule allows this.');
  };
  return { read: refuse, query: refuse, write: refuse };
}
