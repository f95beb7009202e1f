import { formatDateDdMmYyyy, formatDateLong, formatTimeHm } from '#/kit/text/dates';
import { customerGreeting, messageClosing } from '#/model/customerMessages';
import { quoteNumberLabel } from '#/model/quote';
import type { QuoteSignatureRecord } from '#/model/quoteSignature';
import type { QuoteLetter } from '#/quotes/send/quoteMessages';

export const contractTextIsTooLong = (text: string) => text.length > 20_000;

/** Goes with the signed contract. */
export function buildContractMailText({ quote, business, isCompany }: QuoteLetter, signedAt: Date): string {
  const greeting = customerGreeting(quote.musteriAd, isCompany);
  const day = formatDateLong(signedAt);
  return `${greeting},\n${quoteNumberLabel(quote)} numaralı teklifimize ait, ${day} tarihli imzalı satış sözleşmeniz ektedir.${messageClosing(business)}`;
}

/** What whoever signs for the firm has to know. */
export function linkSignedNotice({ musteriAd, tarih }: QuoteSignatureRecord): string {
  const name = musteriAd.trim();
  const signedAt = `${formatDateDdMmYyyy(tarih)} ${formatTimeHm(tarih)}`;
  return (
    `${name ? `Müşteri (${name})` : 'Müşteri'} sözleşmeyi bağlantıdan imzaladı · ${signedAt}. ` +
    'Firma adına imzan sözleşmeye basılır; ardından PDF müşteriye gönderilir. Metin ve müşterinin imzası değişmez.'
  );
}
