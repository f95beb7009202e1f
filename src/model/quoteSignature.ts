import { date, dateOrNow, oneOf, type PartValue, part, text } from '#/model/record';

/** The sales contract of a quote as it was signed. The images are PNG in Base64. */
export const quoteSignature = part({
  metin: text,
  musteriImza: text,
  /** "" while the firm hasn't signed a contract that the customer signed through the link. */
  satisciImza: text,
  musteriAd: text,
  satisciAd: text,
  tarih: dateOrNow,
  kaynak: oneOf(['link'], '').leftOutWhenEmpty,
  satisciTarih: date.leftOutWhenEmpty,
});
export type QuoteSignatureRecord = PartValue<typeof quoteSignature>;
