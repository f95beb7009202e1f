import type { Write } from '#/model/writes';
import type { Reader } from '#cloud/functions/reader';

/** Where documents of a kind carry their number. */
export const numberings = {
  teklif: { collections: ['teklifler'], key: 'no', onOwner: 'sonTeklifNo' },
  form: { collections: ['isler', 'randevular'], key: 'formNo', onOwner: 'sonFormNo' },
  teslim: { collections: ['atolyeKayitlari'], key: 'no', onOwner: undefined },
  siparis: { collections: ['satinAlmalar'], key: 'siparisNo', onOwner: undefined },
} as const;
export type NumberKind = keyof typeof numberings;

/**
 * One more than the last number given. Book and number are written in the transaction that reads them, so two
 * phones that ask at once get two numbers.
 */
export async function nextNumber(
  kind: NumberKind,
  root: string,
  read: Reader,
): Promise<{ number: number; book: Write }> {
  const path = `${root}/sayaclar/${kind}`;
  const book = await read.document(path);
  const number = (book ? numberIn(book.son) : await highestStored(kind, root, read)) + 1;
  return { number, book: { path, set: { son: number } } };
}

/** The book begins where the phones or an older system have got to. */
export async function highestStored(kind: NumberKind, root: string, read: Reader): Promise<number> {
  const { collections, key, onOwner } = numberings[kind];
  const owner = onOwner && (await read.document(root))?.[onOwner];
  const stored = [numberIn(owner)];
  // Texts come after all numbers: one that got among them would let everybody begin at 1 again.
  const nothing = kind === 'siparis' ? '' : 0;
  for (const collection of collections) {
    const [highest] = await read.list(`${root}/${collection}`, (all) =>
      all.where(key, '>', nothing).orderBy(key, 'desc').limit(1),
    );
    stored.push(numberIn(highest?.fields[key]));
  }
  return Math.max(...stored);
}

/** Orders carry theirs as a text: "SP-0007". */
export function numberIn(stored: unknown): number {
  const number = typeof stored === 'string' ? Number(stored.replace(/\D/g, '')) : stored;
  return typeof number === 'number' && number >= 1 ? Math.trunc(number) : 0;
}

/** Remembers which number a document has: one that lost it to an old copy gets the same one back. */
export const numberBook = (root: string, id: string) => `${root}/islenen/no_${id}`;
