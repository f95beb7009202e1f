import { compareByNamePlain } from '#/kit/text/order';
import { leastQuantity, type MaterialLine, materialLine } from '#/model/materialLine';
import { date, partsByKey, type RecordOf, record, text } from '#/model/record';
import type { Fields } from '#/model/writes';

const stored = record({ ustaAd: text, aracAd: text, guncelleme: date, kalemler: partsByKey(materialLine) });

/** What a technician or a team vehicle keeps. Only the server writes it. */
export interface StockCustodyRecord extends RecordOf<typeof stored> {
  /** What is there, by name; `kalemler` also holds what was used without having been delivered. */
  lines: MaterialLine[];
}

/** A holder without a document keeps nothing. */
export function stockCustodyFromMap(holderId: string, document: Fields, now: Date): StockCustodyRecord {
  const custody = stored.read(holderId, document, now);
  const counted = Object.entries(custody.kalemler).filter(
    ([, line]) => Math.abs(line.miktar) > leastQuantity,
  );
  return {
    ...custody,
    kalemler: Object.fromEntries(counted),
    lines: counted
      .map(([, line]) => line)
      .filter((line) => line.miktar > 0)
      .sort(compareByNamePlain),
  };
}
