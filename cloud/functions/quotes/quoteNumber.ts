import { type QuoteRecord, quote } from '#/model/quote';
import type { UserRecord } from '#/model/user';
import type { Fields, Write } from '#/model/writes';
import { lateNumber, lostNumber } from '#cloud/functions/numbers/missingNumber';
import { highestStored } from '#cloud/functions/numbers/nextNumber';
import type { Reader } from '#cloud/functions/reader';

/** A new quote gets the next number, a revision that of the quote it replaces. */
export async function missingQuoteNumber(
  one: QuoteRecord,
  before: Fields | undefined,
  root: string,
  read: Reader,
): Promise<{ fields: Fields; writes: Write[] }> {
  const lost = await lostNumber(one.id, { now: one.no, before: before?.no }, root, read);
  if (lost.number) return { fields: { no: lost.number }, writes: lost.writes };
  if (one.no >= 1) return { fields: {}, writes: [] };
  const known = one.oncekiId && (await read.record(quote, `${root}/teklifler/${one.oncekiId}`))?.no;
  if (known) return { fields: { no: known }, writes: [] };
  const { number, writes } = await lateNumber('teklif', one.id, root, read);
  return { fields: { no: number }, writes };
}

/**
 * Without a team phones count by themselves, from the last number on the owner's document: so all of them learn it.
 * Two that had no connection may come to the same, and the quote that arrives later gets the next one.
 */
export async function countedQuoteNumber(
  { id, no, revizyon }: QuoteRecord,
  before: Fields | undefined,
  { sonTeklifNo }: UserRecord,
  root: string,
  read: Reader,
): Promise<{ fields: Fields; writes: Write[] }> {
  if (before || revizyon > 0 || no < 1) return { fields: {}, writes: [] };
  const same = await read.records(quote, `${root}/teklifler`, (all) => all.where('no', '==', no));
  const isTaken = same.some((one) => one.id !== id && one.revizyon === 0);
  const number = isTaken ? (await highestStored('teklif', root, read)) + 1 : no;
  return {
    fields: isTaken ? { no: number } : {},
    writes: number > sonTeklifNo ? [{ path: root, update: { sonTeklifNo: number } }] : [],
  };
}

/**
 * Two people may revise the same quote while one of them has no connection. Customers must not hold two papers
 * with one number, so the revision that arrives later counts on from the other.
 */
export async function freeRevision(
  { id, no, revizyon }: Pick<QuoteRecord, 'id' | 'no' | 'revizyon'>,
  before: Fields | undefined,
  root: string,
  read: Reader,
): Promise<Fields> {
  if (before || revizyon < 1 || no < 1) return {};
  const versions = await read.records(quote, `${root}/teklifler`, (all) => all.where('no', '==', no));
  const isTaken = versions.some((one) => one.id !== id && one.revizyon === revizyon);
  return isTaken ? { revizyon: Math.max(...versions.map((one) => one.revizyon)) + 1 } : {};
}
