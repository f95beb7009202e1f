import { cashMovement } from '#/model/cashMovement';
import { isMap } from '#/model/record';
import { plus, type Write } from '#/model/writes';
import { cancelOffset, refuseHandover } from '#cloud/functions/money/offset';
import type { Reader } from '#cloud/functions/reader';
import { trigger } from '#cloud/functions/trigger';

/** Money that a cancelled entry of the desk has moved elsewhere goes back there too. */
export const followCashMovement = trigger({
  name: 'kasaIzle',
  documents: 'users/{business}/kasa/{id}',
  repeats: 'anew',
  async run({ path, business, documentId }, read) {
    const root = `users/${business}`;
    const entry = await read.record(cashMovement, path);
    if (!entry?.iptal) return undefined;
    const { kaynak, kaynakId, tutar, iptal } = entry;
    let writes: Write[] = [];
    if (kaynak === 'iadeSatis' || kaynak === 'iade') {
      writes = await cancelRefund(kaynak, `${root}/${folders[kaynak]}/${kaynakId}`, documentId, tutar, read);
    }
    if (kaynak === 'nakitTeslimi') {
      const [, entryId] = kaynakId.split('mahsup_');
      writes = entryId
        ? await cancelOffset(root, entryId, iptal, read)
        : await refuseHandover(`${root}/nakitTeslimleri/${kaynakId}`, iptal, read);
    }
    return writes.length > 0 ? { writes } : undefined;
  },
});

const folders = { iadeSatis: 'teklifler', iade: 'isler' };

/** The list is written as it stands, so that older entries keep every key. */
async function cancelRefund(
  kind: keyof typeof folders,
  path: string,
  cashId: string,
  amount: number,
  read: Reader,
): Promise<Write[]> {
  const refunded = (await read.document(path))?.iadeler;
  const entries = Array.isArray(refunded) ? refunded.filter(isMap) : [];
  const isIt = (one: (typeof entries)[number]) => one.kasaId === cashId && one.iptal !== true;
  if (!entries.some(isIt)) return [];
  const iadeler = entries.map((one) => (isIt(one) ? { ...one, iptal: true } : one));
  // What a sale has refunded was taken off what is paid; a job keeps both apart.
  const paidAgain = kind === 'iadeSatis' ? { odenen: plus(amount) } : {};
  return [{ path, update: { iadeler, iadeEdilen: plus(-amount), ...paidAgain } }];
}
