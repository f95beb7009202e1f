import { type JobRecord, job, jobBalanceDue, jobTotal } from '#/model/job';
import { lineItem } from '#/model/lineItem';
import { type Fields, removed } from '#/model/writes';
import { jobCosts, workOfJob } from '#cloud/functions/jobs/jobCosts';
import { countedNumber, lostNumber } from '#cloud/functions/numbers/missingNumber';
import { trigger } from '#cloud/functions/trigger';

/** What follows from a saved job: what is still owed, what its material cost, and the number that it keeps. */
export const followJob = trigger({
  name: 'isIzle',
  documents: 'users/{business}/isler/{id}',
  repeats: 'anew',
  async run({ path, business, documentId, before, after }, read, { now }) {
    const root = `users/${business}`;
    const fields = await read.document(path);
    const one = fields && job.read(documentId, fields, now);
    const isBusiness = (await read.document(root))?.isletme === true;
    const isOtherWork = workOfJob(before, now) !== workOfJob(after, now);
    const { randevuId } = one ?? job.read(documentId, before ?? {}, now);
    const writes =
      isBusiness && (isOtherWork || holdsCosts(one))
        ? await jobCosts(documentId, randevuId, root, read, now)
        : [];
    if (!one) return writes.length > 0 ? { writes } : undefined;

    const update: Fields = isBusiness ? withoutCosts(one, fields) : {};
    // Phones write what they believe is owed and left. Of two payments made at once only the sum is right, and so it is
    // of labour and material.
    const sums = { ucret: jobTotal(one), kalan: jobBalanceDue(one) };
    if (fields.kalan !== sums.kalan) update.kalan = sums.kalan;
    if ('ucret' in fields && fields.ucret !== sums.ucret) update.ucret = sums.ucret;
    const numbers = { now: one.formNo, before: before?.formNo, isSent: one.formGonderildi !== null };
    const form = isBusiness
      ? await lostNumber(documentId, numbers, root, read)
      : await countedNumber('form', documentId, numbers, root, read);
    if (form.number) update.formNo = form.number;
    writes.push(...form.writes);
    if (Object.keys(update).length > 0) writes.push({ path, update });
    return writes.length > 0 ? { writes } : undefined;
  },
});

const holdsCosts = (one: JobRecord | undefined) =>
  one?.malzemeler.some((line) => line.birimMaliyet !== 0) ?? false;

/** The team reads the job, and not everybody may know what its material cost. */
function withoutCosts(one: JobRecord, stored: Fields): Fields {
  return {
    ...(holdsCosts(one) && {
      malzemeler: one.malzemeler.map((line) => lineItem.write({ ...line, birimMaliyet: 0 })),
    }),
    ...(stored.malzemeMaliyeti ? { malzemeMaliyeti: removed } : {}),
  };
}
