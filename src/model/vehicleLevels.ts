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
import { type Fields, removed, serverTime } from '#/model/writes';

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

/** For a `merge`: the lines that somebody changed or took away. Those that a colleague added meanwhile stay. */
export function vehicleLevelChanges(
  before: VehicleLevels | null,
  lines: readonly VehicleLevelLine[],
  by: string,
): Fields {
  const known = before?.kalemler ?? {};
  const textOf = (line: VehicleLevelLine | undefined) => line && JSON.stringify(levelLine.write(line));
  const kalemler: Fields = Object.fromEntries([
    ...Object.keys(known)
      .filter((cardId) => !lines.some(({ stokId }) => stokId === cardId))
      .map((cardId) => [cardId, removed]),
    ...lines
      .filter((line) => textOf(line) !== textOf(known[line.stokId]))
      .map((line) => [line.stokId, levelLine.write(line)]),
  ]);
  // Merged, an empty map would take away all that is there.
  return { ...(Object.keys(kalemler).length > 0 && { kalemler }), guncelleme: serverTime, yazan: by };
}
