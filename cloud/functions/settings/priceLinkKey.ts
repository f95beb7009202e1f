import { callable } from '#cloud/functions/callable';
import { isOwner } from '#cloud/functions/caller';
import { given } from '#cloud/functions/given';
import { newKey } from '#cloud/functions/newKey';

/** The secret part of the address of the business's price list. A new one makes the old address useless. */
export const priceLinkKey = callable({
  name: 'fiyatLinkiAl',
  seconds: 10,
  arguments: { yenile: given.optional(given.truth) },
  may: isOwner,
  async run({ args, caller }) {
    const { fiyatAnahtari } = caller.business;
    if (fiyatAnahtari && !args.yenile) return { answer: { anahtar: fiyatAnahtari } };
    const anahtar = newKey();
    return { writes: [{ path: caller.root, update: { fiyatAnahtari: anahtar } }], answer: { anahtar } };
  },
});
