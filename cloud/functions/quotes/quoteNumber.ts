import { type QuoteRecord, quote } from '#/model/quote';
import type { Fields, Write } from '#/model/writes';
import { nextNumber, numberBook, numberIn } from '#cloud/functions/numbers/nextNumber';
import type { Reader } from '#cloud/functions/reader';

/**
 * A quote that was written without a connection gets its number when it arrives. One that lost it to an old copy
 * gets the same one back, and a revision has that of the quote it replaces.
 */
export async function missingQuoteNumber(
  one: QuoteRecord,
  before: Fields | undefined,
  root: string,
  read: Reader,
): Promise<{ fields: Fields; writes: Write[] }> {
  if (one.no >= 1) return { fields: {}, writes: [] };
  const known =
    numberIn(before?.no) ||
    numberIn((await read.document(numberBook(root, one.id)))?.no) ||
    (one.oncekiId && (await read.record(quote, `${root}/teklifler/${one.oncekiId}`))?.no);
  if (known) return { fields: { no: known }, writes: [] };
  const { number, book } = await nextNumber('teklif', root, read);
  return {
    fields: { no: number },
    writes: [book, { path: numberBook(root, one.id), set: { no: number } }],
  };
}
