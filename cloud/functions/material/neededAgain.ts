import { sumOf } from '#/kit/text/numbers';
import type { AppointmentRecord } from '#/model/appointment';
import { isSameMaterialLine, leastQuantity, type MaterialLine, onceEach } from '#/model/materialLine';
import { type MaterialRequestRecord, materialRequestLines } from '#/model/materialRequest';
import { isSupply } from '#/model/materialRequestState';
import { exactQuantity } from '#cloud/functions/stock/averageCost';

/**
 * When a visit is cancelled, its technician brings the goods back. Reopened, it needs them again, and the depot would
 * not know: its list was handed over.
 */
export function neededAgain(
  { malzemeListesi }: AppointmentRecord,
  requests: readonly MaterialRequestRecord[],
): MaterialLine[] {
  const standing = requests.filter(({ durum }) => durum !== 'iptal' && durum !== 'reddedildi');
  const given = standing.filter(isSupply).flatMap(materialRequestLines);
  const returned = standing.filter(({ tur }) => tur === 'iade').flatMap(materialRequestLines);
  return onceEach(malzemeListesi)
    .map((wanted) => {
      const quantityIn = (lines: readonly MaterialLine[]) =>
        sumOf(lines, (line) => (isSameMaterialLine(line, wanted) ? line.miktar : 0));
      const back = quantityIn(returned);
      const missing = quantityIn(malzemeListesi) - (quantityIn(given) - back);
      return { ...wanted, miktar: exactQuantity(Math.min(back, missing)) };
    })
    .filter(({ miktar }) => miktar > leastQuantity);
}
