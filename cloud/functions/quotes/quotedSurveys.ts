import { appointment } from '#/model/appointment';
import { isRetailSale, type QuoteRecord } from '#/model/quote';
import type { Fields, Write } from '#/model/writes';
import type { Reader } from '#cloud/functions/reader';

const visits = (root: string) => `${root}/randevular`;

/**
 * What a survey was made for goes on as the quote, to its work day or to nothing. Listed beside it, the survey
 * would count the same work twice, and wait for ever once the quote is lost.
 */
export async function quotedSurveys(
  one: QuoteRecord,
  before: Fields | undefined,
  root: string,
  read: Reader,
): Promise<Write[]> {
  if (before || one.oncekiId || !one.musteriId || isRetailSale(one)) return [];
  const surveys = await read.records(appointment, visits(root), (all) =>
    all.where('musteriId', '==', one.musteriId).where('tur', '==', 'kesif').where('durum', '==', 'tamam'),
  );
  return surveys
    .filter(({ sonrakiRandevuId, verilenTeklifId }) => !sonrakiRandevuId && !verilenTeklifId)
    .map(({ id }) => ({ path: `${visits(root)}/${id}`, update: { verilenTeklifId: one.id } }));
}

/** A deleted quote leaves its survey waiting again. */
export async function surveysWithoutQuote(quoteId: string, root: string, read: Reader): Promise<Write[]> {
  const surveys = await read.list(visits(root), (all) =>
    all.where('verilenTeklifId', '==', quoteId).where('tur', '==', 'kesif'),
  );
  return surveys.map(({ path }) => ({ path, update: { verilenTeklifId: null } }));
}
