import { holderOf, openSignIn } from '#cloud/functions/account/openOwnAccount';
import { callableInSteps } from '#cloud/functions/callable';
import { isAdministrator } from '#cloud/functions/caller';
import { given } from '#cloud/functions/given';
import { Refusal } from '#cloud/functions/refusal';

/** An administrator opens a sign-in, and then writes what belongs to it. Nobody opens one for himself. */
export const accountSignIn = callableInSteps({
  name: 'girisAc',
  seconds: 60,
  arguments: { kullaniciAdi: given.text, sifre: given.text },
  may: isAdministrator,
  async steps({ args, cloud }) {
    const holder = await holderOf(args.kullaniciAdi, cloud);
    if (holder.stored) throw new Refusal('already-exists', 'Bu kullanıcı adı alınmış.', 'kullaniciAdi');
    const { uid } = await openSignIn(holder, cloud, args.sifre);
    return { uid };
  },
});
