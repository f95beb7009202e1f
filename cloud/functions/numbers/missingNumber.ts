import type { Write } from '#/model/writes';
import { type NumberKind, nextNumber, numberBook, numberIn } from '#cloud/functions/numbers/nextNumber';
import type { Reader } from '#cloud/functions/reader';

/** The number that a document had before an old copy of it came back; 0 when it never had one. */
export const lostNumber = async (id: string, before: unknown, root: string, read: Reader): Promise<number> =>
  numberIn(before) || numberIn((await read.document(numberBook(root, id)))?.no);

/** For a document that was written without a connection. */
export async function lateNumber(kind: NumberKind, id: string, root: string, read: Reader) {
  const { number, book } = await nextNumber(kind, root, read);
  const writes: Write[] = [book, { path: numberBook(root, id), set: { no: number } }];
  return { number, writes };
}
