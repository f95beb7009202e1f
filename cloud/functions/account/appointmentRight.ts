import { mayGetAppointmentRight } from '#/model/rights';
import { readStaffMember } from '#cloud/functions/account/staffMember';
import { callable } from '#cloud/functions/callable';
import { isOwner } from '#cloud/functions/caller';
import { given } from '#cloud/functions/given';
import { Refusal, refusals } from '#cloud/functions/refusal';

export const appointmentRight = callable({
  name: 'ekipRandevuYetkisi',
  seconds: 60,
  arguments: { uid: given.id, acik: given.truth },
  may: isOwner,
  async run({ args: { uid, acik }, caller }, read) {
    const member = await readStaffMember(uid, caller, read);
    if (!(uid in caller.business.ekip)) throw refusals.notFound();
    if (acik && !mayGetAppointmentRight(member, caller.business)) {
      throw new Refusal(
        'failed-precondition',
        'Randevu yetkisi yalnız satış departmanındaki çalışana verilir.',
      );
    }
    return { writes: [{ path: caller.root, update: { [`ekip.${uid}.randevuVerir`]: acik } }] };
  },
});
