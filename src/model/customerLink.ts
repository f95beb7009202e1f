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
