import { readableFields, Timestamp } from '#cloud/local/documents/plainValues';
import type { Documents } from '#cloud/local/rules/guard';
import type { SignedIn } from '#cloud/local/signedIn';

/**
 * Whether somebody's changes are refused only for now: his password was renewed since he signed in, or his sign-in or
 * his business is stopped. "isOpen" in the access rules refuses him for the same reasons.
 */
export function isHeldBack(documents: Documents, by: SignedIn | undefined): boolean {
  if (!by) return false;
  const person = (uid: string) => readableFields(documents.get(`users/${uid}`)?.fields ?? {});
  const { durdu, isletmeUid, rol, sifreYenilendi } = person(by.uid);
  const isOutdated =
    sifreYenilendi instanceof Timestamp && sifreYenilendi.toMillis() > by.signedInAt * 1000 + 2000;
  const isBusinessStopped = rol === 'calisan' && isletmeUid && person(String(isletmeUid)).durdu === true;
  return durdu === true || isOutdated || !!isBusinessStopped;
}
