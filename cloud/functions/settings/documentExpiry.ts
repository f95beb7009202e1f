import { joinNonBlankWithDot } from '#/kit/text/phrases';
import { companyDocument, companyDocumentKinds, documentDaysLeft } from '#/model/companyDocument';
import { type Daily, forEachBusiness } from '#cloud/functions/daily';
import { tell } from '#cloud/functions/notify/tell';
import { inTransaction } from '#cloud/functions/outcome';

/** Days before the end on which the owner is reminded. */
const steps = [60, 30, 7, 1];

/** Which reminders a document has reached; none once it has run out, for that the owner sees in his list. */
const reachedSteps = (daysLeft: number | null) =>
  daysLeft === null || daysLeft < 0 ? [] : steps.filter((step) => daysLeft <= step);

export const documentExpiry: Daily = {
  name: 'belgeHatirlatma',
  at: '09:00',
  async run(cloud) {
    await forEachBusiness(cloud, async (root) => {
      const all = await cloud.database.collection(`${root}/isletmeBelgeleri`).get();
      for (const { ref } of all.docs) {
        await inTransaction(cloud, async (read) => {
          const fields = await read.document(ref.path);
          if (!fields) return {};
          const one = companyDocument.read(ref.id, fields, cloud.now);
          const left = documentDaysLeft(one, cloud.now);
          const reached = reachedSteps(left);
          const reminded: unknown[] = Array.isArray(fields.hatirlatilan) ? fields.hatirlatilan : [];
          // Who enters a document a week before its end is reminded once, not for every step that has passed.
          if (reached.length === 0 || reminded.includes(Math.min(...reached))) return {};
          const kind = companyDocumentKinds.find(({ key }) => key === one.tur)?.label ?? '';
          const when = left === 0 ? 'bugün bitiyor' : `${left} gün kaldı`;
          const body = joinNonBlankWithDot([one.ad || kind, when]);
          return {
            writes: [{ path: ref.path, update: { hatirlatilan: reached } }],
            messages: tell([root.slice('users/'.length)], 'Belgenin süresi doluyor', body, 'belgeler'),
          };
        });
      }
    });
  },
};
