import { profession } from '#/model/profession';
import { categoryByKey, professionFromCategory } from '#/model/serviceCategories/catalogue';
import type { Write } from '#/model/writes';
import { callable } from '#cloud/functions/callable';
import { isOwner } from '#cloud/functions/caller';
import { given } from '#cloud/functions/given';
import { Refusal } from '#cloud/functions/refusal';

/** A trade that no business has had yet becomes a shared profession, which only administrators may write. */
export const addActivityFields = callable({
  name: 'faaliyetAlaniEkle',
  seconds: 60,
  arguments: { alanlar: given.listOf(given.id, 100) },
  may: isOwner,
  async run({ args, caller }, read) {
    const chosen = caller.business.meslekler;
    const added = [...new Set(args.alanlar)].filter((id) => !chosen.includes(id));
    const writes: Write[] = [];
    for (const id of added) {
      if (await read.document(`meslekler/${id}`)) continue;
      const template = categoryByKey(id);
      if (!template) throw new Refusal('not-found', 'Faaliyet alanı bulunamadı.');
      writes.push({ path: `meslekler/${id}`, set: profession.whole(professionFromCategory(template)) });
    }
    if (added.length > 0) {
      writes.push({ path: caller.root, update: { meslekler: [...chosen, ...added] } });
    }
    return { writes };
  },
});
