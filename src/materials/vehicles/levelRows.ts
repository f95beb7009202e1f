import { formatDecimalTr } from '#/kit/text/numbers';
import { compareByNamePlain } from '#/kit/text/order';
import { enteredQuantity, unreadableQuantity } from '#/kit/text/typedQuantity';
import type { StockCardRecord } from '#/model/stockCard';
import type { StockCustodyRecord } from '#/model/stockCustody';
import type { VehicleLevelLine, VehicleLevels } from '#/model/vehicleLevels';

/** A product as it stands in the form: how much of it a vehicle should carry. */
export interface VehicleLevelRow {
  stokId: string;
  ad: string;
  birim: string;
  least: string;
  most: string;
}

const quantityText = (quantity: number) => (quantity > 0 ? formatDecimalTr(quantity) : '');

export const levelRowsOf = (levels: VehicleLevels | null): VehicleLevelRow[] =>
  Object.values(levels?.kalemler ?? {})
    .sort(compareByNamePlain)
    .map(({ stokId, ad, birim, enAz, enCok }) => ({
      stokId,
      ad,
      birim,
      least: quantityText(enAz),
      most: quantityText(enCok),
    }));

const isListed = (rows: readonly VehicleLevelRow[], cardId: string | null) =>
  rows.some(({ stokId }) => stokId === cardId);

/** What lies in the vehicle without a level: it should always carry just as much. */
export const rowsFromVehicle = (
  custody: StockCustodyRecord | null,
  rows: readonly VehicleLevelRow[],
): VehicleLevelRow[] =>
  (custody?.lines ?? []).flatMap(({ stokId, ad, birim, miktar }) => {
    if (!stokId || isListed(rows, stokId)) return [];
    return [{ stokId, ad, birim, least: quantityText(miktar), most: quantityText(miktar) }];
  });

/** Products that can still be added; a service fills no vehicle. */
export const cardsToAdd = (cards: readonly StockCardRecord[], rows: readonly VehicleLevelRow[]) =>
  cards.filter(({ id, kartTuru }) => kartTuru !== 'hizmet' && !isListed(rows, id));

export const rowFromCard = ({ id, ad, birim }: StockCardRecord): VehicleLevelRow => ({
  stokId: id,
  ad,
  birim,
  least: '1',
  most: '',
});

/** What is stored, or why it can't be. An empty row is dropped. */
export function levelsFromRows(
  rows: readonly VehicleLevelRow[],
): { lines: VehicleLevelLine[]; problem?: undefined } | { problem: string } {
  const unreadable = unreadableQuantity(
    rows.flatMap(({ ad, least, most }) => [least, most].map((typed) => ({ name: ad, typed }))),
  );
  if (unreadable) return { problem: unreadable };
  const lines = rows.map(({ stokId, ad, birim, least, most }) => ({
    stokId,
    ad,
    birim,
    enAz: enteredQuantity(least),
    enCok: enteredQuantity(most),
  }));
  for (const { ad, enAz, enCok } of lines) {
    if (enAz < 0 || enCok < 0) return { problem: `${ad}: eksi miktar yazılmaz.` };
    if (enCok > 0 && enAz > enCok) return { problem: `${ad}: en çok, en azdan küçük olamaz.` };
  }
  return { lines: lines.filter(({ enAz, enCok }) => enAz > 0 || enCok > 0) };
}
