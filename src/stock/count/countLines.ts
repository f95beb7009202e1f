import type { StockCardRecord } from '#/model/stockCard';
import type { CountStart } from '#/model/stockCountWrites';
import type { StockCustodyRecord } from '#/model/stockCustody';

/** Services can't be counted; "" counts all categories. */
export const depotLinesToCount = (cards: readonly StockCardRecord[], category: string): CountStart['lines'] =>
  Object.fromEntries(
    cards
      .filter((card) => card.kartTuru !== 'hizmet' && (category === '' || card.kategori.trim() === category))
      .map(({ id, ad, birim }) => [id, { stokId: id, ad, birim }]),
  );

/** Also what was used without having been delivered: only a count brings that back to what is there. */
export const vehicleLinesToCount = (custody: StockCustodyRecord | null): CountStart['lines'] =>
  Object.fromEntries(
    Object.entries(custody?.kalemler ?? {}).map(([key, { stokId, ad, birim }]) => [
      key,
      { stokId: stokId || null, ad, birim },
    ]),
  );
