import { type QuoteRecord, quote } from '#/model/quote';
import type { Caller } from '#cloud/functions/caller';
import type { Reader } from '#cloud/functions/reader';
import { refusals } from '#cloud/functions/refusal';

/** A quote of the caller's business; who only sells reaches those that he prepared himself. */
export async function readOwnQuote(
  quoteId: string,
  { root, rights, uid }: Caller,
  read: Reader,
): Promise<QuoteRecord> {
  const found = await read.record(quote, `${root}/teklifler/${quoteId}`);
  if (!found) throw refusals.notFound();
  if (rights.isSalesOnly && found.hazirlayanUid !== uid) throw refusals.noRight();
  return found;
}
