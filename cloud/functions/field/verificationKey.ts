import { text } from '#/model/record';
import { canUseServiceFormPdf } from '#/model/rights';
import { callable } from '#cloud/functions/callable';
import { given } from '#cloud/functions/given';
import { newKey } from '#cloud/functions/newKey';
import { refusals } from '#cloud/functions/refusal';

const folders = { is: 'isler', randevu: 'randevular' };

/** Stands in the code on a printed service form, behind which anybody can check that the form is genuine. */
export const verificationKey = callable({
  name: 'dogrulamaLinkiAl',
  seconds: 8,
  arguments: { tur: given.oneOf(['is', 'randevu']), id: given.id },
  may: ({ rights, person, business }) =>
    rights.seesJobs || rights.canSell || rights.isTechnician || canUseServiceFormPdf(person, business),
  async run({ args: { tur, id }, caller, cloud }, read) {
    const { rights, person, business, root, uid } = caller;
    const path = `${root}/${folders[tur]}/${id}`;
    const found = await read.document(path);
    if (!found) throw refusals.notFound();
    const seesAll = rights.seesJobs || rights.canSell || canUseServiceFormPdf(person, business);
    if (!seesAll && found.atananUid !== uid) throw refusals.noRight();
    const known = text.read(found.dogrulamaAnahtari, cloud.now, found);
    if (known) return { answer: { anahtar: known } };
    const anahtar = newKey();
    return { writes: [{ path, update: { dogrulamaAnahtari: anahtar } }], answer: { anahtar } };
  },
});
