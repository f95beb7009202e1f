import type { Technician } from '#/materials/vehicles/vehicleInView';
import type { MaterialLine } from '#/model/materialLine';
import { materialRequestToMap, newMaterialRequest } from '#/model/materialRequest';
import { vehicleRestockReason } from '#/model/materialRequestState';
import type { Fields } from '#/model/writes';

interface Restock {
  lines: MaterialLine[];
  receiver: Technician;
  /** Whose vehicle it fills, when that isn't where the receiver's material goes anyway. */
  holderId: string;
  by: string;
}

/** An ordinary list for the depot, which belongs to a vehicle instead of a job. */
export const restockFields = ({ lines, receiver, holderId, by }: Restock, now: Date): Fields =>
  materialRequestToMap(
    newMaterialRequest(
      {
        ad: vehicleRestockReason,
        adet: lines.length,
        tur: 'liste',
        kalemler: lines,
        neden: vehicleRestockReason,
        ustaUid: receiver.uid,
        ustaAd: receiver.ad,
        tarih: now,
        zaman: now,
        gonderenAd: by,
        tasiyici: holderId,
      },
      now,
    ),
  );
