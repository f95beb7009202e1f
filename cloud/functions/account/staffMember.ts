import { readUserProfile, type UserRecord } from '#/model/user';
import type { Caller } from '#cloud/functions/caller';
import type { Reader } from '#cloud/functions/reader';
import { refusals } from '#cloud/functions/refusal';

/** The employee that the owner means. Somebody else's is answered like one who doesn't exist. */
export async function readStaffMember(uid: string, caller: Caller, read: Reader): Promise<UserRecord> {
  const fields = await read.document(`users/${uid}`);
  const member = fields && readUserProfile(uid, fields);
  if (member?.rol !== 'calisan' || member.isletmeUid !== caller.business.id) throw refusals.notFound();
  return member;
}
