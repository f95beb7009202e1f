import { passwordRenewed, setPassword } from '#cloud/functions/account/setPassword';
import { callable } from '#cloud/functions/callable';
import { isAdministrator } from '#cloud/functions/caller';
import { given } from '#cloud/functions/given';
import { Refusal, refusals } from '#cloud/functions/refusal';

/** An administrator types the new password of any account. */
export const accountPassword = callable({
  name: 'sifreSifirla',
  seconds: 60,
  arguments: { uid: given.id, sifre: given.text },
  may: isAdministrator,
  repeats: 'anew',
  async run({ args: { uid, sifre }, cloud }, read) {
    if (sifre.length < 6) throw new Refusal('invalid-argument', 'Şifre en az 6 karakter olmalı.', 'sifre');
    if (!(await read.document(`users/${uid}`))) throw refusals.notFound();
    return {
      writes: [passwordRenewed(uid, cloud)],
      afterwards: () => setPassword(uid, sifre, cloud.accounts),
    };
  },
});
