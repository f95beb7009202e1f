import { page } from '#/kit/pages/page';
import type { GoodsReceiptProps } from '#/materials/receipt/GoodsReceiptPage';
import type { GoodsReceipt } from '#/materials/receipt/goodsReceipt';

/** "Malzeme talepleri": what technicians, sales and wholesalers wait for at the depot. */
export const depotPage = page(() =>
  import('#/materials/depot/DepotWorkScreen').then((module) => module.DepotWorkScreen),
);

/** Goods are counted as they come; the page gives the counted quantities, and books nothing. */
export const goodsReceiptPage = page<GoodsReceiptProps, GoodsReceipt>(() =>
  import('#/materials/receipt/GoodsReceiptPage').then((module) => module.GoodsReceiptPage),
);

/** "Aracım": what the technician has with him, and what passes between him and the depot. */
export const technicianMaterialPage = page(() =>
  import('#/materials/technician/TechnicianMaterialPage').then((module) => module.TechnicianMaterialPage),
);
