import { type CustomerRecord, customer, isAsEntered, recordsOfCustomer } from '#/model/customer';
import { type JobRecord, job, openingBalance } from '#/model/job';
import { callable } from '#cloud/functions/callable';
import { type Argument, given } from '#cloud/functions/given';
import type { Found } from '#cloud/functions/reader';
import { Refusal } from '#cloud/functions/refusal';

const mostAtOnce = 200;
const givenCustomers: Argument<string[]> = {
  take(sent) {
    if (Array.isArray(sent) && sent.length > mostAtOnce) {
      throw new Refusal('invalid-argument', `Bir seferde en çok ${mostAtOnce} müşteri silinir.`);
    }
    return [...new Set(given.listOf(given.id).take(sent))];
  },
};

/** Customers of whom nothing is written anywhere. The others stay, whatever the phone believed. */
export const deleteCustomers = callable({
  name: 'musteriSil',
  seconds: 300,
  arguments: { musteriIdler: givenCustomers, acilisBakiyesiyle: given.optional(given.truth) },
  may({ rights }) {
    if (rights.isOwner) return true;
    throw new Refusal('permission-denied', 'Kayıt silmeyi işletme sahibi yapabilir.');
  },
  async run({ args, caller: { root }, cloud: { now } }, read) {
    const known: CustomerRecord[] = [];
    for (const id of args.musteriIdler) {
      const card = await read.record(customer, `${root}/musteriler/${id}`);
      if (card) known.push(card);
    }
    // An import is taken back without what somebody has written on its cards since.
    let unused = known.filter((card) => !args.acilisBakiyesiyle || isAsEntered(card)).map(({ id }) => id);
    const keepsHim = ({ id, fields }: Found) =>
      !args.acilisBakiyesiyle || !isOpenOpeningBalance(job.read(id, fields, now));
    for (const collection of Object.keys(recordsOfCustomer)) {
      const records = await read.listOfAny(`${root}/${collection}`, 'musteriId', unused);
      const named = new Set(records.filter(keepsHim).map(({ fields }) => fields.musteriId));
      unused = unused.filter((id) => !named.has(id));
    }
    const devices = await read.listOfAny(`${root}/cihazlar`, 'musteriId', unused);
    const balances = args.acilisBakiyesiyle ? await read.listOfAny(`${root}/isler`, 'musteriId', unused) : [];
    const gone = [
      ...unused.map((id) => `${root}/musteriler/${id}`),
      ...[...devices, ...balances].map(({ path }) => path),
    ];
    return {
      writes: gone.map((path) => ({ path, delete: true })),
      answer: {
        silinen: unused.length,
        belgeli: known.filter(({ id }) => !unused.includes(id)).map(({ id }) => ({ id })),
      },
    };
  },
});

const isOpenOpeningBalance = ({ cari, not, odenen, iptal }: JobRecord) =>
  cari && not === openingBalance && odenen === 0 && !iptal;
