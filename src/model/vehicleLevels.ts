import {
  decimal,
  Field,
  type PartValue,
  part,
  partsByKey,
  type RecordOf,
  record,
  text,
  textOr,
  typedText,
} from '#/model/record';
import { type Fields, serverTime } from '#/model/writes';

const levelLine = part({
  stokId: text,
  ad: typedText,
  birim: textOr('adet'),
  enAz: decimal,
  /** 0 fills up to the minimum only. */
  enCok: decimal,
});
export type VehicleLevelLine = PartValue<typeof levelLine>;
const levelLines = partsByKey(levelLine);

/** How much of what a vehicle should carry, by stock card. */
export const vehicleLevels = record({
  kalemler: new Field<Record<string, VehicleLevelLine>>(
    (stored, now, document) =>
      Object.fromEntries(
        Object.values(levelLines.read(stored, now, document))
          .filter((line) => line.stokId !== '')
          .map((line) => [line.stokId, line]),
      ),
    levelLines.write,
  ),
});
export type VehicleLevels = RecordOf<typeof vehicleLevels>;

/** The whole document: a card that left the list is gone. */
export const vehicleLevelsToMap = (lines: readonly VehicleLevelLine[], by: string): Fields => ({
  ...vehicleLevels.whole({ kalemler: Object.fromEntries(lines.map((line) => [line.stokId, line])) }),
  guncelleme: serverTime,
  yazan: by,
});
