import { date, decimal, mapOf, type RecordOf, record, text } from '#/model/record';

/** Material promised to a job. Only the server writes it. */
export const stockReservation = record({
  /** Quantities by stock card. */
  kalemler: mapOf(decimal),
  musteriAd: text,
  ustaAd: text,
  neden: text,
  zaman: date,
});
export type StockReservation = RecordOf<typeof stockReservation>;
