import { randomCode8 } from '#/model/randomCode';
import { passwordRenewed, setPassword } from '#cloud/functions/account/setPassword';
import { readStaffMember } from '#cloud/functions/account/staffMember';
import { callable } from '#cloud/functions/callable';
import { isOwner } from '#cloud/functions/caller';
import { given } from '#cloud/functions/given';

/** The owner sees the new password once and hands it over himself. */
export const staffPassword = callable({
  name: 'ekipCalisanSifre',
  seconds: 60,
  arguments: { uid: given.id },
  may: isOwner,
  repeats: 'anew',
  async run({ args: { uid }, caller, cloud }, read) {
    const { kullaniciAdi } = await readStaffMember(uid, caller, read);
    const sifre = randomCode8();
    return {
      writes: [passwordRenewed(uid, cloud)],
      afterwards: () => setPassword(uid, sifre, cloud.accounts),
      answer: { kullaniciAdi, sifre },
    };
  },
});
