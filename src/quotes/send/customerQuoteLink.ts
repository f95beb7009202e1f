import { askAboutSaved } from '#/data/askAboutSaved';
import { within } from '#/data/cloudFailure';
import { showSnackMessage } from '#/kit/dialogs/showSnackMessage';
import type { CustomerLinkRecord } from '#/model/customerLink';
import { isRetailSale, type QuoteRecord } from '#/model/quote';
import { webAddress } from '#/platform/deployment';

/** Where the customer reads the quote and answers. */
export const buildPublicQuoteLink = (key: string) => webAddress(`/m/${key}`);

/** The customer's page for ourselves: it doesn't count as opened by him. */
export const quotePreviewLink = (link: string) => `${link}${link.includes('?') ? '&' : '?'}onizleme=1`;

async function requestCustomerLinkKey(quoteId: string): Promise<string> {
  const request = { teklifId: quoteId };
  const { anahtar } = await askAboutSaved('musteriLinkiAl', request, { seconds: 8 });
  if (typeof anahtar !== 'string' || !anahtar) throw new Error('Bağlantı alınamadı.');
  return anahtar;
}

/** Undefined for counter sales, and when the server can't be asked: then the document goes alone. */
export async function customerApprovalLinkFor(
  quote: QuoteRecord,
  known: CustomerLinkRecord | null | undefined,
): Promise<string | undefined> {
  if (isRetailSale(quote)) return undefined;
  try {
    return buildPublicQuoteLink(known?.anahtar || (await within(8, requestCustomerLinkKey(quote.id))));
  } catch (error) {
    console.error('Müşteri bağlantısı alınamadı: ', error);
    showSnackMessage('Onay bağlantısı eklenemedi; teklif yalnız PDF olarak gidiyor.');
    return undefined;
  }
}
