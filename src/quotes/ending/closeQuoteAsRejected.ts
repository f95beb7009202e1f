import { recordQuoteOutcome } from '#/cash/payment/recordQuoteOutcome';
import { asItStands } from '#/data/asItStands';
import { quoteAsOfNow } from '#/data/quoteQueries';
import type { DataRepository } from '#/data/repository';
import { confirmAction } from '#/kit/dialogs/confirmAction';
import { showSnackMessage } from '#/kit/dialogs/showSnackMessage';
import { type QuoteRecord, quoteNumberLabel } from '#/model/quote';

/** The customer said no. He may think again: the quote can be opened once more. */
export async function closeQuoteAsRejected(repository: DataRepository, quote: QuoteRecord): Promise<void> {
  const closes = await confirmAction({
    title: 'Teklif olmadı mı?',
    text: `${quoteNumberLabel(quote)} reddedildi olarak kapanır. İstersen sonra geri alırsın.`,
    yes: 'Olmadı, kapat',
  });
  if (!closes) return;
  const latest = await asItStands(
    quoteAsOfNow(repository, quote.id),
    ({ durum, musteriOnay }) =>
      musteriOnay && !quote.musteriOnay
        ? 'Müşteri bu teklifi bu arada onayladı; kapatılmadı.'
        : durum !== quote.durum,
    'Teklif bu arada sonuçlanmış; kapatılmadı.',
  );
  if (!latest) return;
  recordQuoteOutcome(repository, quote, null);
  showSnackMessage('Teklif kapandı.');
}
