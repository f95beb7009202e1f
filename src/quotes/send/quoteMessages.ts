import { formatDateLong } from '#/kit/text/dates';
import { formatLira } from '#/kit/text/money';
import { customerLetter } from '#/model/customerMessages';
import {
  isRetailSale,
  type QuoteRecord,
  quoteNetTotal,
  quoteNumberLabel,
  quoteValidUntil,
} from '#/model/quote';
import type { UserRecord } from '#/model/user';

export interface QuoteLetter {
  quote: QuoteRecord;
  business: UserRecord;
  /** Greeted by its name as it is typed. */
  isCompany: boolean;
}

/** "Poyraz Klima olarak T-0042 numaralı, 38.500 ₺ tutarındaki" */
function firmAndAmount({ quote, business }: QuoteLetter): string {
  const firm = business.firmaAdi.trim();
  const amount = formatLira(quoteNetTotal(quote));
  return `${firm ? `${firm} olarak ` : ''}${quoteNumberLabel(quote)} numaralı, ${amount} tutarındaki`;
}

export const quoteLetterText = ({ quote, business, isCompany }: QuoteLetter, text: string) =>
  customerLetter({ ad: quote.musteriAd, isletme: isCompany }, business, text);

const subject = ({ aciklama }: QuoteRecord) =>
  aciklama.trim() ? `"${aciklama.trim()}" teklifimiz` : 'fiyat teklifimiz';
const validity = (quote: QuoteRecord) =>
  `Teklif ${formatDateLong(quoteValidUntil(quote))} tarihine kadar geçerlidir.`;
const invitation = (link: string) => `Teklifi buradan görüp onaylayabilirsiniz: ${link}`;

/** Goes with the document. */
export function quoteShareText(letter: QuoteLetter, link?: string): string {
  const { quote } = letter;
  if (isRetailSale(quote)) return quoteLetterText(letter, `${firmAndAmount(letter)} satış belgemiz ektedir.`);
  const text = `${firmAndAmount(letter)} ${subject(quote)} ektedir. ${validity(quote)}`;
  return quoteLetterText(letter, link ? `${text}\n${invitation(link)}` : text);
}

/** Goes without a document: the customer reads the quote on its page, and answers there. */
export function quoteLinkMessage(letter: QuoteLetter, link: string): string {
  const { quote } = letter;
  const text = `${firmAndAmount(letter)} ${subject(quote)} hazır.`;
  return quoteLetterText(letter, [text, invitation(link), validity(quote)].join('\n'));
}

/** Asks for an answer once the customer has had time to think. */
export function quoteFollowUpMessage(letter: QuoteLetter): string {
  const { quote } = letter;
  const about = quote.aciklama.trim() ? `"${quote.aciklama.trim()}" için ` : '';
  const amount = formatLira(quoteNetTotal(quote));
  return quoteLetterText(
    letter,
    `${formatDateLong(quote.tarih)} tarihinde ilettiğimiz ${about}${amount} tutarındaki ` +
      `${quoteNumberLabel(quote)} numaralı teklifimizle ilgili değerlendirmenizi öğrenebilir miyiz? ` +
      'Sorularınız olursa memnuniyetle yardımcı oluruz.',
  );
}
