import { isNotBlank } from '#/kit/text/phrases';
import { date, oneOf, type RecordOf, record, text, whole } from '#/model/record';

/** The page on which a customer answers a quote. Named by the quote's id; only the server writes it. */
export const customerLink = record({
  anahtar: text,
  cevap: oneOf(['kabul', 'ara', 'ret'], ''),
  cevapTarihi: date,
  cevapNotu: text,
  ilkAcilis: date,
  sonAcilis: date,
  acilisSayisi: whole,
});
export type CustomerLinkRecord = RecordOf<typeof customerLink>;

/** What he asked for when he said yes: "Hafta içi 17:00'den sonra evdeyim". */
export const wordsWithApproval = (link: CustomerLinkRecord | null | undefined): string =>
  link?.cevap === 'kabul' ? link.cevapNotu.trim() : '';

export const customerWrote = 'Müşteri yazdı: ';
/** What goes along to the technician of sold work: the salesperson's note of the place, and the customer's own words. */
export const noteForSoldWork = (surveyNote: string, customersWords: string): string =>
  [surveyNote.trim(), customersWords && `${customerWrote}${customersWords}`].filter(isNotBlank).join('\n');
