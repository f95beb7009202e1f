import { within } from '#/data/cloudFailure';
import { readOne } from '#/data/query';
import { quoteAsOfNow } from '#/data/quoteQueries';
import type { DataRepository } from '#/data/repository';
import { customerLink } from '#/model/customerLink';
import { type QuoteRecord, quoteNumberLabel } from '#/model/quote';

/** A draft whose link was passed on may have been read, though nobody said that it went out. */
export async function isOpenedByCustomer(repository: DataRepository, quoteId: string): Promise<boolean> {
  const path = repository.path('musteriLinkleri', quoteId);
  const link = await within(5, readOne(path, customerLink.read)).catch(() => null);
  return Boolean(link?.ilkAcilis);
}

/** What becomes of the offer that its customer holds when a new version ends that he has never seen. */
export async function reopenedOfferNote(
  repository: DataRepository,
  { id, durum, oncekiId, musteriOnay }: QuoteRecord,
): Promise<string> {
  if (durum !== 'taslak' || !oncekiId || musteriOnay) return '';
  const replaced = await quoteAsOfNow(repository, oncekiId);
  if (replaced?.durum !== 'revize' || replaced.sonrakiId !== id) return '';
  return (await isOpenedByCustomer(repository, id)) ? '' : `${quoteNumberLabel(replaced)} yeniden açılır.`;
}
