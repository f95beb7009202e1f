import { asItStands } from '#/data/asItStands';
import { trackPendingWrite } from '#/data/pendingWrites';
import { quoteAsOfNow } from '#/data/quoteQueries';
import type { DataRepository } from '#/data/repository';
import { confirmAction } from '#/kit/dialogs/confirmAction';
import { showSnackMessage } from '#/kit/dialogs/showSnackMessage';
import { type QuoteRecord, quoteNumberLabel } from '#/model/quote';
import { type Fields, serverTime } from '#/model/writes';
import { signatureAsKnown } from '#/quotes/changeRules';

/** Refused when the customer has signed since, which a phone off line hasn't heard. */
export function writeQuoteRefusal(repository: DataRepository, quote: QuoteRecord, more: Fields = {}): void {
  const update = { durum: 'ret', ...more, ...signatureAsKnown(quote) };
  trackPendingWrite(
    [{ path: repository.path('teklifler', quote.id), update }],
    'Teklif sonucu',
    'müşteri bu arada onaylamış ya da teklif sonuçlanmış',
  );
}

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
  writeQuoteRefusal(repository, quote, { sonucTarihi: serverTime });
  showSnackMessage('Teklif kapandı.');
}
