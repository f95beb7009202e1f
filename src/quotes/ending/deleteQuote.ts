import { refuseDeleteUnlessOwner } from '#/account/refuseDeleteUnlessOwner';
import { asItStands } from '#/data/asItStands';
import { trackPendingWrite } from '#/data/pendingWrites';
import { quoteAsOfNow } from '#/data/quoteQueries';
import type { DataRepository } from '#/data/repository';
import { confirmAction } from '#/kit/dialogs/confirmAction';
import type { PageHandle } from '#/kit/pages/usePage';
import { type QuoteRecord, quoteNumberLabel } from '#/model/quote';
import { cancelQuoteWithAppointment } from '#/quotes/ending/cancelQuote';
import { isUnpaidDraft } from '#/quotes/ending/quoteMenuRules';
import { isOpenedByCustomer } from '#/quotes/ending/reopenedOffer';

/** What a customer has seen stays on record. The server looks once more. */
const canDeleteQuote = async (repository: DataRepository, quote: QuoteRecord) =>
  isUnpaidDraft(quote) && !(await isOpenedByCustomer(repository, quote.id));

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
