import { trackPendingWrite } from '#/data/pendingWrites';
import type { DataRepository } from '#/data/repository';
import { showSnackMessage } from '#/kit/dialogs/showSnackMessage';
import { addDays, atTime } from '#/kit/text/calendar';
import { formatDateLong } from '#/kit/text/dates';
import type { QuoteRecord } from '#/model/quote';

/** The customer hasn't decided: he is asked again in the morning of a later day. */
export function postponeQuoteDecision(repository: DataRepository, { id }: QuoteRecord, days: number): void {
  const kararTarihi = atTime(addDays(new Date(), days), 9);
  trackPendingWrite([{ path: repository.path('teklifler', id), update: { kararTarihi } }], 'Teklif');
  showSnackMessage(`Dönüş günü ${formatDateLong(kararTarihi)}; o gün yeniden sorulur.`);
}
