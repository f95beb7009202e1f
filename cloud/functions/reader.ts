import type { RecordKind, Shape } from '#/model/record';
import type { Fields } from '#/model/writes';
import type { Cloud, Query, Transaction } from '#cloud/functions/cloud';
import { isPossibleId } from '#cloud/functions/possibleId';

export interface Found {
  id: string;
  path: string;
  fields: Fields;
}

/** The database compares a field with so many values at once. */
const mostValues = 30;

/** Reads inside the transaction of a call or trigger: what it decides on can't change under its hands. */
export class Reader {
  constructor(
    private readonly cloud: Pick<Cloud, 'database' | 'now'>,
    private readonly transaction: Transaction,
  ) {}

  /** Undefined also for a path that no document can have: nothing lies there, and that is all a record may say. */
  async document(path: string): Promise<Fields | undefined> {
    const segments = path.split('/');
    if (segments.length % 2 !== 0 || !segments.every(isPossibleId)) return undefined;
    return (await this.transaction.get(this.cloud.database.doc(path))).data();
  }

  async record<S extends Shape>(kind: RecordKind<S>, path: string) {
    const fields = await this.document(path);
    return fields && kind.read(path.slice(path.lastIndexOf('/') + 1), fields, this.cloud.now);
  }

  /** `read.list('users/x/stok', (all) => all.where('marka', '==', 'Vaillant').limit(5))` */
  async list(collection: string, narrow: (all: Query) => Query = (all) => all): Promise<Found[]> {
    const found = await this.transaction.get(narrow(this.cloud.database.collection(collection)));
    return found.docs.map((one) => ({ id: one.id, path: `${collection}/${one.id}`, fields: one.data() }));
  }

  /** Those whose `field` holds one of the values, however many these are. */
  async listOfAny(collection: string, field: string, values: readonly string[]): Promise<Found[]> {
    const found: Found[] = [];
    for (let from = 0; from < values.length; from += mostValues) {
      const some = values.slice(from, from + mostValues);
      found.push(...(await this.list(collection, (all) => all.where(field, 'in', some))));
    }
    return found;
  }

  async records<S extends Shape>(kind: RecordKind<S>, collection: string, narrow?: (all: Query) => Query) {
    const found = await this.list(collection, narrow);
    return found.map(({ id, fields }) => kind.read(id, fields, this.cloud.now));
  }
}
