import type { Technician } from '#/materials/vehicles/vehicleInView';
import type { MaterialLine } from '#/model/materialLine';
import { materialRequestToMap, newMaterialRequest } from '#/model/materialRequest';
import type { StockCustodyRecord } from '#/model/stockCustody';
import { type TeamVehicle, vehicleDepotId } from '#/model/teamVehicle';
import type { Fields } from '#/model/writes';

/**
 * Stays as it is until the server has moved the material: pressed again meanwhile, or on a second phone, it is one
 * transfer and moves nothing twice.
 */
export const transferId = ({ id, guncelleme }: StockCustodyRecord) =>
  `aktarma_${id}_${guncelleme?.getTime() ?? 0}`;

/** Settled as soon as it is written; the server books it from one vehicle to the other. */
export const transferFields = (
  technician: Technician,
  lines: readonly MaterialLine[],
  vehicle: TeamVehicle,
  by: string,
  now: Date,
): Fields =>
  materialRequestToMap(
    newMaterialRequest(
      {
        ad: 'Ekip aracına aktarma',
        adet: lines.length,
        tur: 'aktarma',
        kalemler: lines.map((line) => ({ ...line, hazir: false })),
        neden: `${vehicle.ad} aracına aktarma`,
        ustaUid: technician.uid,
        ustaAd: technician.ad,
        durum: 'teslim',
        tarih: now,
        teslimTarih: now,
        gonderenAd: by,
        teslimEdenAd: by,
        tasiyici: vehicleDepotId(vehicle.id),
      },
      now,
    ),
  );
