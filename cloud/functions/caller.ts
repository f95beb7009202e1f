import { isMap, isStoredDate } from '#/model/record';
import { computeUserRights, type UserRights } from '#/model/rights';
import { type Actor, isEmployeeUser, readUserProfile, type UserRecord } from '#/model/user';
import type { Reader } from '#cloud/functions/reader';
import { refusals } from '#cloud/functions/refusal';

/** What the identity token says of who calls. */
export interface Identity {
  uid: string;
  /** Seconds since 1970. */
  signedInAt: number;
  secondFactor: string | undefined;
}

/** Who calls, as the documents tell it at this moment; so a change of duties counts at once. */
export interface Caller extends Actor {
  uid: string;
  /** "users/…" of the business, above all its collections. */
  root: string;
  rights: UserRights;
  hasSecondFactor: boolean;
}

/** A sign-in and the renewal of its password are stamped by two clocks. */
const clockTolerance = 2000;

export async function readCaller(identity: Identity | undefined, read: Reader): Promise<Caller> {
  if (!identity) throw refusals.signedOut();
  const own = await read.document(`users/${identity.uid}`);
  if (!own) throw refusals.stopped();
  const renewed = own.sifreYenilendi;
  if (isStoredDate(renewed) && renewed.toDate().getTime() > identity.signedInAt * 1000 + clockTolerance) {
    throw refusals.signedOut();
  }

  const person = readUserProfile(identity.uid, own);
  if (person.durdu) throw refusals.stopped();
  const business = isEmployeeUser(person) ? await businessOf(person, read) : person;
  if (business.durdu) throw refusals.stopped();
  return {
    uid: identity.uid,
    person,
    business,
    root: `users/${business.id}`,
    rights: computeUserRights(person, business),
    hasSecondFactor: identity.secondFactor !== undefined,
  };
}

async function businessOf(person: UserRecord, read: Reader): Promise<UserRecord> {
  const fields = person.isletmeUid ? await read.document(`users/${person.isletmeUid}`) : undefined;
  if (!fields || !isMap(fields.ekip) || !(person.id in fields.ekip)) throw refusals.outsideTeam();
  return readUserProfile(person.isletmeUid, fields);
}

/** For `may`: the owner of the business, or whoever works for himself. */
export const isOwner = ({ rights }: Caller) => rights.isOwner;

/** For `may`: documents of all businesses open to him, so his password alone isn't enough. */
export function isAdministrator({ person, hasSecondFactor }: Caller): boolean {
  if (person.rol !== 'admin') return false;
  if (!hasSecondFactor) throw refusals.noSecondFactor();
  return true;
}
