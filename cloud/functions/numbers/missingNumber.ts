import type { Write } from '#/model/writes';
import {
  highestStored,
  type NumberKind,
  nextNumber,
  numberBook,
  numberIn,
  numberings,
} from '#cloud/functions/numbers/nextNumber';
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

/**
 * Without a team phones count by themselves, from the last number on the owner's document: so all of them learn it.
 * Two that had no connection may come to the same. Customers must not hold two papers with one number: the document
 * that arrives later gets the next one, unless its customer has it already.
 */
export async function countedNumber(
  kind: 'teklif' | 'form',
  id: string,
  { isSent, ...numbers }: { now: unknown; before: unknown; isSent: boolean },
  root: string,
  read: Reader,
): Promise<{ number: number; writes: Write[] }> {
  const counted = numberIn(numbers.now);
  const book = numberBook(root, id);
  const isKnown = counted === 0 || numberIn(numbers.before) > 0 || (await read.document(book)) !== undefined;
  if (isKnown) return lostNumber(id, numbers, root, read);
  const { collections, key, onOwner } = numberings[kind];
  const same = isSent
    ? []
    : await read.list(`${root}/${collections[0]}`, (all) => all.where(key, '==', counted));
  const isTaken = same.some((one) => one.id !== id && !one.fields.revizyon);
  const number = isTaken ? (await highestStored(kind, root, read)) + 1 : counted;
  const last = numberIn((await read.document(root))?.[onOwner]);
  const writes: Write[] = [{ path: book, set: { no: number } }];
  if (number > last) writes.push({ path: root, update: { [onOwner]: number } });
  return { number: isTaken ? number : 0, writes };
}
