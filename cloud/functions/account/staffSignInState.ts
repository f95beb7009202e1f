import { removed, type Write } from '#/model/writes';
import { readStaffMember } from '#cloud/functions/account/staffMember';
import { callable } from '#cloud/functions/callable';
import { isOwner } from '#cloud/functions/caller';
import { given } from '#cloud/functions/given';
import { requestsOfLeaver } from '#cloud/functions/material/requestsOfLeaver';

/**
 * Closes or reopens an employee's sign-in. He stays in the team with all his work, and the password still opens
 * the page that tells him about it.
 */
export const staffSignInState = callable({
  name: 'ekipCalisanDurum',
  seconds: 60,
  arguments: { uid: given.id, kapali: given.truth },
  may: isOwner,
  repeats: 'anew',
  async run({ args: { uid, kapali }, caller, cloud }, read) {
    await readStaffMember(uid, caller, read);
    const writes: Write[] = [{ path: `users/${uid}`, update: { durdu: kapali } }];
    if (uid in caller.business.ekip) {
      writes.push({ path: caller.root, update: { [`ekip.${uid}.durdu`]: kapali || removed } });
    }
    if (!kapali) return { writes };

    const phones = await read.list(`users/${uid}/bildirimJetonlari`);
    return {
      writes: [
        ...writes,
        ...phones.map(({ path }): Write => ({ path, delete: true })),
        ...(await requestsOfLeaver(uid, caller.root, read, cloud.now)),
      ],
      afterwards: () => cloud.accounts.revokeRefreshTokens(uid),
    };
  },
});
