import type { Documents } from '#cloud/local/rules/guard';
import { isHeldBack } from '#cloud/local/rules/isHeldBack';
import type { SignedIn } from '#cloud/local/signedIn';

/**
 * Whether somebody works here. Everybody else who has the address is a stranger, also who made himself a sign-in,
 * and who was dismissed: what strangers send is short, and nothing of it is kept waiting. Asked anew each time.
 */
export const worksHere = (documents: Documents, by: SignedIn | undefined): boolean =>
  by !== undefined && documents.get(`users/${by.uid}`) !== undefined && !isHeldBack(documents, by);
