import type { Department } from '#/model/departments';
import type { HomeTarget } from '#/model/homeTarget';
import type { UserRecord } from '#/model/user';
import type { Message } from '#cloud/functions/cloud';

/** One message to several people; nobody gets it twice, and nobody ("") gets none. */
export const tell = (
  uids: readonly (string | null)[],
  title: string,
  body: string,
  hedef: HomeTarget,
): Message[] =>
  [...new Set(uids)].flatMap((uid) => (uid ? [{ uid, title, body: body.slice(0, 300), hedef }] : []));

export const membersWith = (business: UserRecord, ...duties: Department[]): string[] =>
  Object.entries(business.ekip)
    .filter(([, member]) => !member.durdu && duties.some((duty) => member.departmanlar.includes(duty)))
    .map(([uid]) => uid);

/** Where nobody of a team has the duty, the owner sees to it himself. */
export function whoDoes(business: UserRecord, ...duties: Department[]): string[] {
  const members = membersWith(business, ...duties);
  return members.length > 0 || !business.isletme ? members : [business.id];
}

/** The owner, and who has these duties. */
export const ownerAnd = (business: UserRecord, ...duties: Department[]) => [
  business.id,
  ...membersWith(business, ...duties),
];

/** Who hands goods over and takes them in: the depot; without anybody there, the manager, or the owner. */
export function depotKeepers(business: UserRecord): string[] {
  const keepers = membersWith(business, 'depo');
  return keepers.length > 0 ? keepers : whoDoes(business, 'mudur');
}
