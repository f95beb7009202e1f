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
import { type UserRecord, vatChoiceOf } from '#/model/user';

export interface QuoteLetter {
  quote: QuoteRecord;
  business: UserRecord;
  /** Greeted by its name as it is typed. */
  isCompany: boolean;
}

/** "38.500 ₺ tutarındaki"; where VAT is added to the price, he has to know before he says yes. */
function amountText({ quote, business }: QuoteLetter): string {
  const vat = vatChoiceOf(quote, business) === 'haric' ? ' + KDV' : '';
  return `${formatLira(quoteNetTotal(quote))}${vat} tutarındaki`;
}

/** "Poyraz Klima olarak T-0042 numaralı, 38.500 ₺ tutarındaki" */
function firmAndAmount(letter: QuoteLetter): string {
  const firm = letter.business.firmaAdi.trim();
  return `${firm ? `${firm} olarak ` : ''}${quoteNumberLabel(letter.quote)} numaralı, ${amountText(letter)}`;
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
  return quoteLetterText(
    letter,
    `${formatDateLong(quote.tarih)} tarihinde ilettiğimiz ${about}${amountText(letter)} ` +
      `${quoteNumberLabel(quote)} numaralı teklifimizle ilgili değerlendirmenizi öğrenebilir miyiz? ` +
      'Sorularınız olursa memnuniyetle yardımcı oluruz.',
  );
}
