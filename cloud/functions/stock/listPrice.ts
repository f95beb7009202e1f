import { whole } from '#/model/record';
import type { Reader } from '#cloud/functions/reader';

/** What a card is sold for; 0 when nobody has written a price. */
export async function readListPrice(cardId: string, root: string, read: Reader): Promise<number> {
  const apart = await read.document(`${root}/stokFiyatlari/${cardId}`);
  const price =
    typeof apart?.satisFiyati === 'number' ? apart : await read.document(`${root}/stok/${cardId}`);
  return whole.read(price?.satisFiyati, new Date(0), {});
}
