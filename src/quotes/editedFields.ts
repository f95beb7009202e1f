import { type QuoteRecord, quoteChanges } from '#/model/quote';
import type { Fields } from '#/model/writes';

const priceKeys = ['malzemeler', 'iscilik', 'iscilikKalemleri', 'indirim', 'toplam'];

/**
 * Only what was changed here: meanwhile a colleague may have written the note, or the customer may have answered.
 * Lines, labour and discount go together, for their total has to be right. `decided` is written in any case.
 */
export function editedFields(opened: QuoteRecord, edited: QuoteRecord, decided: readonly string[]): Fields {
  const before = quoteChanges(opened);
  const after = quoteChanges(edited);
  const isChanged = (key: string) => JSON.stringify(before[key]) !== JSON.stringify(after[key]);
  const pricesChanged = priceKeys.some(isChanged);
  return Object.fromEntries(
    Object.entries(after).filter(
      ([key]) => decided.includes(key) || (priceKeys.includes(key) ? pricesChanged : isChanged(key)),
    ),
  );
}
