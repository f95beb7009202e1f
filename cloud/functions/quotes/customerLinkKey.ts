import { customerLink } from '#/model/customerLink';
import { isDiscountCleared, isRetailSale, type QuoteRecord } from '#/model/quote';
import { callable } from '#cloud/functions/callable';
import { given } from '#cloud/functions/given';
import { newKey } from '#cloud/functions/newKey';
import { readOwnQuote } from '#cloud/functions/quotes/readOwnQuote';
import { Refusal } from '#cloud/functions/refusal';

/** The secret part of the address under which the customer reads and answers a quote. */
export const customerLinkKey = callable({
  name: 'musteriLinkiAl',
  seconds: 8,
  arguments: { teklifId: given.id },
  may: ({ rights }) => rights.canSell,
  async run({ args: { teklifId }, caller }, read) {
    const quote = await readOwnQuote(teklifId, caller, read);
    const reason = whyNoLink(quote, caller.business.isletme);
    if (reason) throw new Refusal('failed-precondition', reason);

    const path = `${caller.root}/musteriLinkleri/${teklifId}`;
    const link = await read.record(customerLink, path);
    if (link?.anahtar) return { answer: { anahtar: link.anahtar } };
    const anahtar = newKey();
    return {
      writes: [{ path, merge: { anahtar, cevap: '', acilisSayisi: 0 } }],
      answer: { anahtar },
    };
  },
});

/** Why the customer can’t see a quote; undefined when he may. */
export function whyNoLink(quote: QuoteRecord, isBusinessAccount: boolean): string | undefined {
  if (isRetailSale(quote)) return 'Perakende satışa bağlantı verilmez.';
  if (quote.durum === 'iptal' || quote.durum === 'revize') return 'Kapanmış teklife bağlantı verilmez.';
  // Quotes from before approvals existed have none to wait for.
  if (isBusinessAccount && quote.onay !== '' && !isDiscountCleared(quote)) {
    return 'Onaylanmamış teklife bağlantı verilmez.';
  }
  return undefined;
}
