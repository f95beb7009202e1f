import { phoneSpellings } from '#/kit/text/phones';
import { callable } from '#cloud/functions/callable';
import { given } from '#cloud/functions/given';

/** The database compares a field with so many values at once. */
const mostValues = 30;

/** A seller sees her own customers only, so her phone can't warn her that a colleague's has the same number. */
export const knownNumber = callable({
  name: 'numaraKayitli',
  seconds: 10,
  arguments: { tel: given.textUpTo(40) },
  may: ({ rights }) => rights.isSalesOnly,
  async run({ args, caller: { root, uid } }, read) {
    const spellings = phoneSpellings(args.tel);
    for (let from = 0; from < spellings.length; from += mostValues) {
      const some = spellings.slice(from, from + mostValues);
      const found = await read.list(`${root}/musteriler`, (all) => all.where('tel', 'in', some));
      if (found.some(({ fields }) => fields.satisciUid !== uid)) return { answer: { var: true } };
    }
    return { answer: { var: false } };
  },
});
