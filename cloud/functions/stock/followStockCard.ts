import { isMap, text } from '#/model/record';
import { stockCard } from '#/model/stockCard';
import type { Fields } from '#/model/writes';
import { changeOf } from '#cloud/functions/change';
import { readBusiness } from '#cloud/functions/readBusiness';
import { type Cause, StockBook } from '#cloud/functions/stock/StockBook';
import { trigger } from '#cloud/functions/trigger';

/**
 * A phone that changes what lies in the depot says why in `sonHareket`. That becomes a movement, and goods that
 * came in move the average cost.
 */
export const followStockCard = trigger({
  name: 'stokIzle',
  documents: 'users/{business}/stok/{id}',
  async run(event, read, { now }) {
    const change = changeOf(stockCard, event, now);
    if (!change) return undefined;
    const { before, after } = change;
    const [earlier, said] = [noteOf(event.before), noteOf(event.after)];
    const { an } = after.sonHareket;
    // Two changes in one millisecond carry the same time, and both count.
    const isNew = an !== null && (an.getTime() !== before?.sonHareket.an?.getTime() || isJust(an, now));
    // The server's own bookings name the movement that they have written already.
    const isBooked = said.hareket !== undefined && said.hareket !== earlier.hareket;
    if (!isNew || isBooked) return undefined;

    const business = await readBusiness(event.business, read);
    if (!business) return undefined;
    const book = new StockBook(business, read, now);
    const word = (key: string) => text.read(said[key], now, said);
    const cause = {
      kind: word('tur') as Cause['kind'],
      source: word('kaynak'),
      text: word('aciklama'),
      by: word('yapan'),
    };
    await book.note(after, before?.miktar ?? 0, cause, word('girisNo'));
    const outcome = book.outcome();
    return outcome.writes.length > 0 ? outcome : undefined;
  },
});

const noteOf = (card: Fields | undefined): Fields => (isMap(card?.sonHareket) ? card.sonHareket : {});

const isJust = (time: Date, now: Date) => Math.abs(time.getTime() - now.getTime()) < 1000;
