import { type QuoteRecord, quote } from '#/model/quote';
import type { Fields, Write } from '#/model/writes';
import { lateNumber, lostNumber } from '#cloud/functions/numbers/missingNumber';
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
