import { type Department, departments } from '#/model/departments';
import { plansOnlyIfAllowed } from '#/model/rights';
import { removed, type Write } from '#/model/writes';
import { readStaffMember } from '#cloud/functions/account/staffMember';
import { callable } from '#cloud/functions/callable';
import { isOwner } from '#cloud/functions/caller';
import { type Argument, given } from '#cloud/functions/given';
import { requestsOfLeaver } from '#cloud/functions/material/requestsOfLeaver';
import { Refusal } from '#cloud/functions/refusal';

const keys = departments.map((department) => department.key);

/** At least one duty, each once. */
export const givenDepartments: Argument<Department[]> = {
  take(sent) {
    const chosen = new Set(given.listOf(given.oneOf(keys)).take(sent));
    if (chosen.size === 0) throw new Refusal('invalid-argument', 'Departman seç.');
    return [...chosen];
  },
};

export const staffDepartments = callable({
  name: 'ekipCalisanDepartman',
  seconds: 60,
  arguments: { uid: given.id, departmanlar: givenDepartments },
  may: isOwner,
  async run({ args: { uid, departmanlar }, caller, cloud: { now } }, read) {
    const before = await readStaffMember(uid, caller, read);
    const writes: Write[] = [{ path: `users/${uid}`, update: { departmanlar } }];
    // Writing into a missing entry would take somebody back into the team.
    if (uid in caller.business.ekip) {
      const entry = `ekip.${uid}`;
      const update = { [`${entry}.departmanlar`]: departmanlar };
      const mayKeepRight = plansOnlyIfAllowed(departmanlar);
      writes.push({
        path: caller.root,
        update: mayKeepRight ? update : { ...update, [`${entry}.randevuVerir`]: removed },
      });
    }
    // The depot's deliveries are confirmed on the technician's home, which he no longer has.
    if (before.departmanlar.includes('usta') && !departmanlar.includes('usta')) {
      writes.push(...(await requestsOfLeaver(uid, caller.root, read, now)));
    }
    return { writes };
  },
});
