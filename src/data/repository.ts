import type { FieldFilter } from '#/data/query';
import type { CollectionName } from '#/model/collections';
import { authorLabel, computeUserRights, type UserRights } from '#/model/rights';
import { type Actor, isEmployeeUser, type UserRecord } from '#/model/user';

/** All that a function needs to give writes as data. */
export type Paths = Pick<DataRepository, 'path'>;

/** What writes with new documents need besides: given from outside, so that a test knows the ids and the day. */
export interface Writing {
  repository: DataRepository;
  newId: () => string;
  now: Date;
}

/** The records of one business, seen by one person. Queries and writes take it as their first argument. */
export class DataRepository {
  constructor(
    readonly businessId: string,
    /** Asked anew at every use, so a changed duty counts from the next query on. */
    private readonly actor: () => Actor,
  ) {}

  /** "users/<business>/<collection>", or a document in it. */
  path(collection: CollectionName, id?: string): string {
    const root = `users/${this.businessId}/${collection}`;
    return id === undefined ? root : `${root}/${id}`;
  }

  get person(): UserRecord {
    return this.actor().person;
  }
  get business(): UserRecord {
    return this.actor().business;
  }
  get rights(): UserRights {
    return computeUserRights(this.person, this.business);
  }

  /** Stands in new records as their author. */
  get actorName(): string {
    return authorLabel(this.person, this.business);
  }
  get isEmployee(): boolean {
    return isEmployeeUser(this.person);
  }
  get isBusinessAccount(): boolean {
    return this.business.isletme;
  }
  get maySeeCosts(): boolean {
    return this.rights.seesCosts;
  }
  get isOfficeMember(): boolean {
    return !this.isBusinessAccount || this.rights.canSell;
  }
  /** Sales staff read only what is their own: this uid stands in the field named by the query. */
  get salesScopeUid(): string | undefined {
    return this.isBusinessAccount && this.rights.isSalesOnly ? this.person.id : undefined;
  }
  /** Cash that this person takes is in his hands until the office has it. */
  get cashHolderUid(): string | undefined {
    return this.isBusinessAccount && this.isEmployee && !this.rights.usesCashDesk
      ? this.person.id
      : undefined;
  }

  scopeToCurrentUser(field: string): FieldFilter[] {
    return this.salesScopeUid ? [[field, '==', this.salesScopeUid]] : [];
  }
}
