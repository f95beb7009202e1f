import type { Write } from '#/model/writes';
import { callable } from '#cloud/functions/callable';
import { type Argument, given } from '#cloud/functions/given';
import type { Reader } from '#cloud/functions/reader';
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
    const writes: Write[] = [];
    const kept: { id: string }[] = [];
    let deleted = 0;
    for (const id of args.musteriIdler) {
      const path = `${root}/musteriler/${id}`;
      if (!(await read.document(path))) continue;
      if (await hasRecords(id, root, read)) {
        kept.push({ id });
        continue;
      }
      const devices = await read.list(`${root}/cihazlar`, (all) => all.where('musteriId', '==', id));
      writes.push(
        { path, delete: true },
        ...devices.map((device) => ({ path: device.path, delete: true }) as const),
      );
      deleted++;
    }
    return { writes, answer: { silinen: deleted, belgeli: kept } };
  },
});

async function hasRecords(customerId: string, root: string, read: Reader): Promise<boolean> {
  for (const collection of [
    'isler',
    'teklifler',
    'tahsilatlar',
    'randevular',
    'sozlesmeler',
    'atolyeKayitlari',
  ]) {
    const [one] = await read.list(`${root}/${collection}`, (all) =>
      all.where('musteriId', '==', customerId).limit(1),
    );
    if (one) return true;
  }
  return false;
}
