import { sumOf } from '#/kit/text/numbers';
import type { AppointmentRecord } from '#/model/appointment';
import { keptDeliveries } from '#/model/keptDeliveries';
import { isSameMaterialLine, leastQuantity, type MaterialLine, onceEach } from '#/model/materialLine';
import { type MaterialRequestRecord, materialRequestLines } from '#/model/materialRequest';
import { isOpenReturn, isSupply, isSupplyAtDepot, linesInHand } from '#/model/materialRequestState';
import { exactQuantity } from '#cloud/functions/stock/averageCost';

/**
 * When a visit is cancelled, its technician brings the goods back. Reopened, it needs them again, and the depot would
 * not know: its list was handed over. What is only on its way back may still be in his vehicle: the depot says whether it
 * came.
 */
export function neededAgain(
  { malzemeListesi }: AppointmentRecord,
  requests: readonly MaterialRequestRecord[],
): MaterialLine[] {
  const given = requests.filter((one) => isSupply(one) && one.durum === 'teslim').flatMap(linesInHand);
  // Out of whichever vehicle they came back.
  const settled = requests.filter((one) => !isOpenReturn(one)).map((one) => ({ ...one, tasiyici: 'any' }));
  const kept = [...keptDeliveries(settled).values()].flat();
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
