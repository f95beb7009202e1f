import { isMap } from '#/model/record';
import { hiddenSettings, isEmployeeUser, readUserProfile } from '#/model/user';
import type { Fields, Write } from '#/model/writes';
import { trigger } from '#cloud/functions/trigger';

/** What belongs together with the document of a business, wherever else it stands. */
export const followOwner = trigger({
  name: 'isletmeIzle',
  documents: 'users/{business}',
  repeats: 'anew',
  async run({ path, documentId, before }, read) {
    const stored = await read.document(path);
    const owner = stored && readUserProfile(documentId, stored);
    if (!owner || isEmployeeUser(owner) || ['admin', 'satisBirimi'].includes(owner.rol)) return undefined;
    const update: Fields = before ? {} : newPlaces(stored);

    // A phone that was offline may bring back an older number, which would then be given twice.
    for (const key of ['sonFormNo', 'sonTeklifNo'] as const) {
      const earlier = before && readUserProfile(documentId, before)[key];
      if (earlier && earlier > owner[key] && !owner.isletme) update[key] = earlier;
    }

    const writes: Write[] = [];
    const phoneChanged = before && before.firmaTel !== stored.firmaTel;
    for (const [uid, entry] of Object.entries(isMap(stored.ekip) ? stored.ekip : {})) {
      const lacksDuties = isMap(entry) && !('departmanlar' in entry) && owner.isletme;
      if (!phoneChanged && !lacksDuties) continue;
      const member = await read.document(`users/${uid}`);
      if (!member) continue;
      if (lacksDuties) update[`ekip.${uid}.departmanlar`] = readUserProfile(uid, member).departmanlar;
      if (phoneChanged && member.isletmeTel !== owner.firmaTel) {
        writes.push({ path: `users/${uid}`, update: { isletmeTel: owner.firmaTel } });
      }
    }
    if (Object.keys(update).length > 0) writes.push({ path, update });
    return writes.length > 0 ? { writes } : undefined;
  },
});

/** A new business begins with its hidden settings and selling prices in places of their own. */
function newPlaces(stored: Fields): Fields {
  const isOlder = stored.gizliTasindi === true || hiddenSettings.some((key) => key in stored);
  return isOlder ? {} : { gizliTasindi: true, stokFiyatTasindi: true };
}
