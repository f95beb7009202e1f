import { cancellation } from '#/model/cancellation';
import { dateOrNow, type RecordOf, record, text, whole } from '#/model/record';
import type { Fields } from '#/model/writes';

export const paymentMethods = ['Nakit', 'Havale', 'Kart', 'Kart taksit', 'Toptancı POS', 'Diğer'] as const;
export type PaymentMethod = (typeof paymentMethods)[number];

/** Money that a customer has paid for a job or a sale. */
export const collection = record({
  /** "" when the money belongs to a quote or sale. */
  isId: text,
  teklifId: text.leftOutWhenEmpty,
  /** Who keeps this cash until he hands it to the office. */
  zimmetUid: text.leftOutWhenEmpty,
  /** The name of who took it. */
  alan: text,
  musteriId: text,
  musteriAd: text,
  tutar: whole,
  yontem: text,
  tarih: dateOrNow,
  /** The wholesaler on whose terminal the card was charged. */
  tedarikciId: text.leftOutWhenEmpty,
  tedarikciAd: text.leftOutWhenEmpty,
  iptal: cancellation,
});
export type CollectionRecord = RecordOf<typeof collection>;

const isWholesalerPos = (method: string) => method === 'Toptancı POS';

/** A wholesaler chosen before the method was changed isn't stored. */
export function collectionToMap(one: Omit<CollectionRecord, 'id' | 'alan'>, takenBy: string): Fields {
  const wholesaler =
    isWholesalerPos(one.yontem) && one.tedarikciId ? {} : { tedarikciId: '', tedarikciAd: '' };
  return collection.whole({ ...one, ...wholesaler, alan: takenBy });
}

export const isCashMethod = (method: string) => method.trim().toLowerCase() === 'nakit';

export const validateWholesalerPos = (method: string, wholesaler: unknown): string | null =>
  isWholesalerPos(method) && !wholesaler
    ? 'Kart hangi toptancının cihazından çekildi? Toptancıyı seç.'
    : null;
