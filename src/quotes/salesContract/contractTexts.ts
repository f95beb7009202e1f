/*
 * Holds the length limit for a contract text and words two messages around signing: the letter
 * that accompanies the signed contract and the notice for whoever signs for the firm.
 */
import { formatDateDdMmYyyy, formatDateLong, formatTimeHm } from '#/kit/text/dates';
import { quoteNumberLabel } from '#/model/quote';
import type { QuoteSignatureRecord } from '#/model/quoteSignature';
import { type QuoteLetter, quoteLetterText } from '#/quotes/send/quoteMessages';

/**
 * Exactly 20,000 characters are still accepted; 20,001 are too many.
 */
export const contractTextIsTooLong = (text: string) => text.length > 20_000;

/** Goes with the signed contract. */
export function buildContractMailText(letter: QuoteLetter, signedAt: Date): string {
  const number = quoteNumberLabel(letter.quote);
  return quoteLetterText(
    letter,
    `${number} numaralı teklifimize ait, ${formatDateLong(signedAt)} tarihli imzalı satış sözleşmeniz ektedir.`,
  );
}

/** What whoever signs for the firm has to know. */
export function linkSignedNotice({ musteriAd, tarih }: QuoteSignatureRecord): string {
  // A name of blanks only is treated as missing, so the notice says plain "Müşteri" without empty
  // brackets.
  const name = musteriAd.trim();
  const signedAt = `${formatDateDdMmYyyy(tarih)} ${formatTimeHm(tarih)}`;
  return (
    `${name ? `Müşteri (${name})` : 'Müşteri'} sözleşmeyi bağlantıdan imzaladı · ${signedAt}. ` +
    'Firma adına imzan sözleşmeye basılır; ardından PDF müşteriye gönderilir. Metin ve müşterinin imzası değişmez.'
  );
}
