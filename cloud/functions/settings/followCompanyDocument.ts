import { companyDocument, companyDocumentSummaries, compareDocumentsByExpiry } from '#/model/companyDocument';
import { readUserProfile } from '#/model/user';
import { trigger } from '#cloud/functions/trigger';

/** The business record names its documents, for menus and the heads of papers. No phone has to know them all. */
export const followCompanyDocument = trigger({
  name: 'belgeIzle',
  documents: 'users/{business}/isletmeBelgeleri/{id}',
  repeats: 'anew',
  async run({ business }, read) {
    const path = `users/${business}`;
    const owner = await read.document(path);
    if (!owner) return undefined;
    const documents = await read.records(companyDocument, `${path}/isletmeBelgeleri`);
    const belgeOzeti = companyDocumentSummaries(documents.sort(compareDocumentsByExpiry));
    const isSame = JSON.stringify(readUserProfile(business, owner).belgeOzeti) === JSON.stringify(belgeOzeti);
    return isSame ? undefined : { writes: [{ path, update: { belgeOzeti } }] };
  },
});
