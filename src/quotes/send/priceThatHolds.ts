import type { SessionState } from '#/account/SessionState';
import { trackPendingWrite } from '#/data/pendingWrites';
import { soon } from '#/data/soon';
import { confirmAction } from '#/kit/dialogs/confirmAction';
import { formatDateLong } from '#/kit/text/dates';
import { hasPriceRunOut, prolongedQuote, type QuoteRecord, quoteValidUntil } from '#/model/quote';
import { risenPricesText } from '#/quotes/send/risenPrices';

/** A draft may have waited for its approval longer than it holds, and a customer longer with his answer. */
function confirmExpired(sent: QuoteRecord, isProlonged: boolean, risenPrices: string): Promise<boolean> {
  const day = formatDateLong(quoteValidUntil(sent));
  return confirmAction({
    title: 'Teklifin süresi geçti',
    text: isProlonged
      ? `Gönderirsen ${day} tarihine kadar yeniden geçerli olur; müşteri bu fiyatla onaylayabilir. ${risenPrices}Yine de gönderilsin mi?`
      : `Müşteri teklifte ${day} tarihine kadar geçerli olduğunu okur. Yine de gönderilsin mi?`,
    yes: 'Yine de gönder',
    destructive: false,
  });
}

/** The quote as its customer gets it: once its price has run out it holds anew, if whoever sends it agrees. */
export async function withPriceThatHolds(
  quote: QuoteRecord,
  { repository, activeStockCards }: SessionState,
): Promise<QuoteRecord | undefined> {
  const now = new Date();
  if (!hasPriceRunOut(quote, now)) return quote;
  const isProlonged = repository.rights.canSell;
  const sent = isProlonged ? prolongedQuote(quote, now) : quote;
  const risen = isProlonged ? risenPricesText(quote, await soon(activeStockCards)) : '';
  return (await confirmExpired(sent, isProlonged, risen)) ? sent : undefined;
}

export function writePriceThatHolds({ id, gecerlilikGun }: QuoteRecord, { repository }: SessionState): void {
  trackPendingWrite([{ path: repository.path('teklifler', id), update: { gecerlilikGun } }], 'Teklif');
}
