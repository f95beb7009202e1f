import type { Write } from '#/model/writes';
import { type NumberKind, nextNumber, numberBook, numberIn } from '#cloud/functions/numbers/nextNumber';
import type { Reader } from '#cloud/functions/reader';

/**
 * The number that a document has to get back: an old copy of it has come without, or somebody wrote another one
 * over what the customer has on paper. 0 when it is right, or never had one.
 */
export async function lostNumber(
  id: string,
  { now, before }: { now: unknown; before: unknown },
  root: string,
  read: Reader,
): Promise<{ number: number; writes: Write[] }> {
  const [present, earlier] = [numberIn(now), numberIn(before)];
  const path = numberBook(root, id);
  const isRight = present > 0 && (earlier === 0 || earlier === present);
  const known = isRight ? 0 : numberIn((await read.document(path))?.no);
  const number = isRight ? 0 : known || earlier;
  if (number === 0 || number === present) return { number: 0, writes: [] };
  return { number, writes: known ? [] : [{ path, set: { no: number } }] };
}

/** For a document that was written without a connection. */
export async function lateNumber(kind: NumberKind, id: string, root: string, read: Reader) {
  const { number, book } = await nextNumber(kind, root, read);
  const writes: Write[] = [book, { path: numberBook(root, id), set: { no: number } }];
  return { number, writes };
}
