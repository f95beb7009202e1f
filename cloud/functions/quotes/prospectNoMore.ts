import type { QuoteRecord } from '#/model/quote';
import { removed, type Write } from '#/model/writes';
import type { Reader } from '#cloud/functions/reader';

/** Whose prospect says yes has a customer of the firm: the office has to find him too. */
export async function prospectNoMore(
  { musteriId }: QuoteRecord,
  root: string,
  read: Reader,
): Promise<Write[]> {
  const path = `${root}/musteriler/${musteriId}`;
  const isProspect = musteriId && (await read.document(path))?.aday;
  return isProspect ? [{ path, update: { aday: removed } }] : [];
}
