import { addDays } from '#/kit/text/calendar';
import type { QuoteRecord } from '#/model/quote';
import { removed } from '#/model/writes';

/** The customer has the quote, and nothing is known of what he thinks. */
export const awaitsCustomersWord = ({ durum, musteriCevap }: QuoteRecord) =>
  durum === 'gonderildi' && musteriCevap === '';

/** What he has answered so far is dealt with: what this phone knows of it, for a later answer waits for somebody. */
export const answerDealtWith = ({ musteriCevap }: Pick<QuoteRecord, 'musteriCevap'>) =>
  musteriCevap ? { musteriCevap: removed } : {};

/** He is among those to ask from the first hour of that day: the round is planned early. */
export const askedAgainIn = (days: number, now: Date, quote: Pick<QuoteRecord, 'musteriCevap'>) => ({
  kararTarihi: addDays(now, days),
  ...answerDealtWith(quote),
});
