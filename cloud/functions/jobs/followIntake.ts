import { workshopIntake } from '#/model/workshopIntake';
import { lateNumber, lostNumber } from '#cloud/functions/numbers/missingNumber';
import { trigger } from '#cloud/functions/trigger';

/** A device taken in without a connection gets its receipt number when the record arrives. */
export const followIntake = trigger({
  name: 'atolyeIzle',
  documents: 'users/{business}/atolyeKayitlari/{id}',
  repeats: 'anew',
  async run({ path, business, documentId, before }, read) {
    const root = `users/${business}`;
    const intake = await read.record(workshopIntake, path);
    if (!intake || !(await read.document(root))?.isletme) return undefined;
    const lost = await lostNumber(documentId, { now: intake.no, before: before?.no }, root, read);
    if (lost.number) return { writes: [...lost.writes, { path, update: { no: lost.number } }] };
    if (intake.no >= 1) return undefined;
    const { number, writes } = await lateNumber('teslim', documentId, root, read);
    return { writes: [...writes, { path, update: { no: number } }] };
  },
});
