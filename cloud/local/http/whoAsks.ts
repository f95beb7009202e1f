import type { SignedIn } from '#cloud/local/signedIn';
import { StatusError } from '#cloud/local/status';

/** Reads an identity token. `undefined`: forged, or its time is over. */
export type ReadIdentity = (token: string) => SignedIn | undefined;

/** Nobody without a token; a bad token is refused, so that the client fetches a fresh one. */
export function whoAsks(token: string | undefined, readIdentity: ReadIdentity): SignedIn | undefined {
  if (!token) return undefined;
  const by = readIdentity(token);
  if (!by) throw new StatusError('UNAUTHENTICATED', 'The identity token is not valid.');
  return by;
}
