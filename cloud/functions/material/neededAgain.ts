import { sumOf } from '#/kit/text/numbers';
import type { AppointmentRecord } from '#/model/appointment';
import { keptDeliveries } from '#/model/keptDeliveries';
import { isSameMaterialLine, leastQuantity, type MaterialLine, onceEach } from '#/model/materialLine';
import { type MaterialRequestRecord, materialRequestLines } from '#/model/materialRequest';
import { isSupply, isSupplyAtDepot, linesInHand } from '#/model/materialRequestState';
import { exactQuantity } from '#cloud/functions/stock/averageCost';

/**
 * When a visit is cancelled, its technician brings the goods back. Reopened, it needs them again, and the depot would
 * not know: its list was handed over.
 */
export function neededAgain(
  { malzemeListesi }: AppointmentRecord,
  requests: readonly MaterialRequestRecord[],
): MaterialLine[] {
  const given = requests.filter((one) => isSupply(one) && one.durum === 'teslim').flatMap(linesInHand);
  // Out of whichever vehicle they came back.
  const kept = [...keptDeliveries(requests.map((one) => ({ ...one, tasiyici: 'any' }))).values()].flat();
  const coming = requests.filter(isSupplyAtDepot).flatMap(materialRequestLines);
  return onceEach(malzemeListesi)
    .map((wanted) => {
      const quantityIn = (lines: readonly MaterialLine[]) =>
        sumOf(lines, (line) => (isSameMaterialLine(line, wanted) ? line.miktar : 0));
      const back = quantityIn(given) - quantityIn(kept);
      const missing = quantityIn(malzemeListesi) - quantityIn(kept) - quantityIn(coming);
      return { ...wanted, miktar: exactQuantity(Math.min(back, missing)) };
    })
    .filter(({ miktar }) => miktar > leastQuantity);
}
