import { refuseDeleteUnlessOwner } from '#/account/refuseDeleteUnlessOwner';
import { asItStands } from '#/data/asItStands';
import { within } from '#/data/cloudFailure';
import { trackPendingWrite } from '#/data/pendingWrites';
import { readOne } from '#/data/query';
import { quoteAsOfNow } from '#/data/quoteQueries';
import type { DataRepository } from '#/data/repository';
import { confirmAction } from '#/kit/dialogs/confirmAction';
import type { PageHandle } from '#/kit/pages/usePage';
import { customerLink } from '#/model/customerLink';
import { type QuoteRecord, quoteNumberLabel } from '#/model/quote';
import { cancelQuoteWithAppointment } from '#/quotes/ending/cancelQuote';
import { isUnpaidDraft } from '#/quotes/ending/quoteMenuRules';

/** What a customer has seen stays on record. The server looks once more. */
async function canDeleteQuote(repository: DataRepository, quote: QuoteRecord): Promise<boolean> {
  if (!isUnpaidDraft(quote)) return false;
  const path = repository.path('musteriLinkleri', quote.id);
  const link = await within(5, readOne(path, customerLink.read)).catch(() => null);
  return !link?.ilkAcilis;
}

export async function deleteQuote(
  repository: DataRepository,
  quote: QuoteRecord,
  page: PageHandle<void>,
): Promise<void> {
  if (!(await canDeleteQuote(repository, quote))) {
    const cancels = await confirmAction({
      title: 'Teklif silinmez',
      text: 'Müşteri teklifi açtı; kayıt saklanır. İstersen sebebiyle iptal et.',
      yes: 'İptal et',
      destructive: false,
    });
    if (cancels && page.isOpen()) await cancelQuoteWithAppointment(repository, quote, page);
    return;
  }
  const deletes = await confirmAction({
    title: 'Teklif silinsin mi?',
    text: `${quoteNumberLabel(quote)} müşteriye gönderilmedi; kalıcı olarak silinir.`,
  });
  if (!deletes || !page.isOpen() || refuseDeleteUnlessOwner(repository)) return;
  const isDraft = await asItStands(quoteAsOfNow(repository, quote.id), (latest) =>
    isUnpaidDraft(latest) ? null : 'Bu teklif bu arada değişti; silinmedi.',
  );
  if (!isDraft) return;
  trackPendingWrite([{ path: repository.path('teklifler', quote.id), delete: true }], 'Teklifin silinmesi');
  page.close();
}
