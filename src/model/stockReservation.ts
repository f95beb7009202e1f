import { compareDates } from '#/kit/text/order';
import { date, decimal, mapOf, type RecordOf, record, text, texts } from '#/model/record';

/** Material promised to a job, named by its list's id. Only the server writes it. */
export const stockReservation = record({
  /** Quantities by stock card. */
  kalemler: mapOf(decimal),
  /** The cards of `kalemler`, for the question which lists hold one. */
  stokIdler: texts,
  musteriAd: text,
  ustaAd: text,
  neden: text,
  randevuId: text,
  zaman: date,
});
export type StockReservation = RecordOf<typeof stockReservation>;

export const reservedQuantity = ({ kalemler }: StockReservation, cardId: string) => kalemler[cardId] ?? 0;

/** Soonest first; lists without a day come last. */
export const compareReservations = (a: StockReservation, b: StockReservation) =>
  Number(a.zaman === null) - Number(b.zaman === null) || compareDates(a.zaman, b.zaman);
