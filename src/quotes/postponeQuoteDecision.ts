import { trackPendingWrite } from '#/data/pendingWrites';
import type { DataRepository } from '#/data/repository';
import { showSnackMessage } from '#/kit/dialogs/showSnackMessage';
import { formatDateLong } from '#/kit/text/dates';
import type { QuoteRecord } from '#/model/quote';
import { askedAgainIn } from '#/quotes/followUp';

/** The customer hasn't decided. */
export function postponeQuoteDecision(repository: DataRepository, quote: QuoteRecord, days: number): void {
  const update = askedAgainIn(days, new Date(), quote);
  trackPendingWrite([{ path: repository.path('teklifler', quote.id), update }], 'Teklif');
  showSnackMessage(`Dönüş günü ${formatDateLong(update.kararTarihi)}; o gün yeniden sorulur.`);
}
