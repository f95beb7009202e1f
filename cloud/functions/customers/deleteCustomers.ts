import { recordsOfCustomer } from '#/model/customer';
import { callable } from '#cloud/functions/callable';
import { type Argument, given } from '#cloud/functions/given';
import type { Found, Reader } from '#cloud/functions/reader';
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
  arguments: { musteriIdler: givenCustomers },
  may({ rights }) {
    if (rights.isOwner) return true;
    throw new Refusal('permission-denied', 'Kayıt silmeyi işletme sahibi yapabilir.');
  },
  async run({ args, caller: { root } }, read) {
    const known: string[] = [];
    for (const id of args.musteriIdler) {
      if (await read.document(`${root}/musteriler/${id}`)) known.push(id);
    }
    let unused = known;
    for (const collection of Object.keys(recordsOfCustomer)) {
      const records = await recordsOf(unused, `${root}/${collection}`, read);
      const named = new Set(records.map(({ fields }) => fields.musteriId));
      unused = unused.filter((id) => !named.has(id));
    }
    const devices = await recordsOf(unused, `${root}/cihazlar`, read);
    const gone = [...unused.map((id) => `${root}/musteriler/${id}`), ...devices.map(({ path }) => path)];
    return {
      writes: gone.map((path) => ({ path, delete: true })),
      answer: {
        silinen: unused.length,
        belgeli: known.filter((id) => !unused.includes(id)).map((id) => ({ id })),
      },
    };
  },
});

/** The database compares a field with so many values at once. */
const mostValues = 30;

async function recordsOf(customerIds: readonly string[], collection: string, read: Reader): Promise<Found[]> {
  const found: Found[] = [];
  for (let from = 0; from < customerIds.length; from += mostValues) {
    const some = customerIds.slice(from, from + mostValues);
    found.push(...(await read.list(collection, (all) => all.where('musteriId', 'in', some))));
  }
  return found;
}
