import type { VehicleLevelLine } from '#/model/vehicleLevels';
import { good } from '#cloud/local/demo/story/goods';

/** What every vehicle should carry: at least, at most. */
const levels: [card: string, enAz: number, enCok: number][] = [
  ['kapasitor', 2, 4],
  ['filtre', 3, 6],
  ['ntc', 2, 4],
  ['elektrot', 1, 3],
  ['ucyollu', 1, 2],
  ['fanmotor', 1, 1],
  ['genlesme', 1, 1],
  ['r32', 2, 4],
  ['r410', 1, 2],
  ['sigorta', 2, 5],
  ['vana', 3, 6],
  ['inhibitor', 1, 3],
  ['bant', 1, 3],
];

export const levelsOf = (): { [card: string]: VehicleLevelLine } =>
  Object.fromEntries(
    levels.map(([card, enAz, enCok]) => {
      const { ad, birim } = good(card);
      return [card, { stokId: card, ad, birim, enAz, enCok }];
    }),
  );
