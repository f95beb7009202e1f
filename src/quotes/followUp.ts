import { addDays, atTime } from '#/kit/text/calendar';
import type { QuoteRecord } from '#/model/quote';
import { removed } from '#/model/writes';

/** The customer has the quote, and nothing is known of what he thinks. */
export const awaitsCustomersWord = ({ durum, musteriCevap }: QuoteRecord) =>
  durum === 'gonderildi' && musteriCevap === '';

/** He is asked in the morning of a later day. What he has answered so far is dealt with. */
export const askedAgainIn = (days: number, now: Date) => ({
  kararTarihi: atTime(addDays(now, days), 9),
  musteriCevap: removed,
});
