import type { AppointmentRecord } from '#/model/appointment';
import { keptDeliveries } from '#/model/keptDeliveries';
import {
  leastQuantity,
  type MaterialLine,
  onceEach,
  quantityOf,
  withDepotStockMatch,
} from '#/model/materialLine';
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
  const list = malzemeListesi.map((line) => withDepotStockMatch(line, given));
  return onceEach(list)
    .map((wanted) => {
      const left = quantityOf(wanted, kept);
      const back = quantityOf(wanted, given) - left;
      const missing = quantityOf(wanted, list) - left - quantityOf(wanted, coming);
      return { ...wanted, miktar: exactQuantity(Math.min(back, missing)) };
    })
    .filter(({ miktar }) => miktar > leastQuantity);
}
