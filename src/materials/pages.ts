import { page } from '#/kit/pages/page';
import type { GoodsReceiptProps } from '#/materials/receipt/GoodsReceiptPage';
import type { GoodsReceipt } from '#/materials/receipt/goodsReceipt';
import type { TeamVehicleEditorProps } from '#/materials/vehicles/TeamVehicleEditor';
import type { VehicleLevelsProps } from '#/materials/vehicles/VehicleLevelsScreen';

/** "Malzeme talepleri": what technicians, sales and wholesalers wait for at the depot. */
export const depotPage = page(
  () => import('#/materials/depot/DepotWorkScreen').then((module) => module.DepotWorkScreen),
  { besidePanel: true },
);

/** Goods are counted as they come; the page gives the counted quantities, and books nothing. */
export const goodsReceiptPage = page<GoodsReceiptProps, GoodsReceipt>(() =>
  import('#/materials/receipt/GoodsReceiptPage').then((module) => module.GoodsReceiptPage),
);

/** "Aracım": what the technician has with him, and what passes between him and the depot. */
export const technicianMaterialPage = page(() =>
  import('#/materials/technician/TechnicianMaterialPage').then((module) => module.TechnicianMaterialPage),
);

/** "Araç depoları": what every vehicle carries, and what it lacks. */
export const vehiclesPage = page(() =>
  import('#/materials/vehicles/VehicleDepotsScreen').then((module) => module.VehicleDepotsScreen),
);

/** One vehicle, named as `vehicleDepotId` names a team's; a technician's own by his uid. */
export const vehicleStockPage = page<{ holderId: string }>(() =>
  import('#/materials/vehicles/VehicleStockScreen').then((module) => module.VehicleStockScreen),
);

/** Without a vehicle, a new one is entered. */
export const teamVehicleEditorPage = page<TeamVehicleEditorProps>(() =>
  import('#/materials/vehicles/TeamVehicleEditor').then((module) => module.TeamVehicleEditor),
);

/** How much of what a vehicle should carry. */
export const vehicleLevelsPage = page<VehicleLevelsProps>(() =>
  import('#/materials/vehicles/VehicleLevelsScreen').then((module) => module.VehicleLevelsScreen),
);
