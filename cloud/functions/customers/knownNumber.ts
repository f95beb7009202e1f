import { phoneSpellings } from '#/kit/text/phones';
import { callable } from '#cloud/functions/callable';
import { given } from '#cloud/functions/given';

/** A seller sees her own customers only, so her phone can't warn her that a colleague's has the same number. */
export const knownNumber = callable({
  name: 'numaraKayitli',
  seconds: 10,
  arguments: { tel: given.textUpTo(40) },
  may: ({ rights }) => rights.isSalesOnly,
  async run({ args, caller: { root, uid } }, read) {
    const found = await read.listOfAny(`${root}/musteriler`, 'tel', phoneSpellings(args.tel));
    return { answer: { var: found.some(({ fields }) => fields.satisciUid !== uid) } };
  },
});
