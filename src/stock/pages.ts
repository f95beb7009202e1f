import { page } from '#/kit/pages/page';

/** "Stok": what lies in the depot. */
export const stockListPage = page(() =>
  import('#/stock/list/StockListScreen').then((module) => module.StockListScreen),
);

export interface ProductProps {
  /** Without one, a new product is entered. */
  cardId?: string;
  /** Read from a package that no card knows yet. */
  initialBarcode?: string;
  /** A salesperson's own product: its prices are remembered for his quotes, none of it is counted. */
  isForQuotes?: boolean;
}
export const productPage = page<ProductProps>(() =>
  import('#/stock/card/StockCardEditorPage').then((module) => module.StockCardEditorPage),
);

/** Every time that a product came in or went out. */
export const stockMovementsPage = page<{ cardId: string }>(() =>
  import('#/stock/movements/StockCardMovementsPage').then((module) => module.StockCardMovementsPage),
);

/** "Sayım": what was counted, what is being counted, and a new count. */
export const stockCountsPage = page(() =>
  import('#/stock/count/StockCountListScreen').then((module) => module.StockCountListScreen),
);

export const stockCountPage = page<{ countId: string }>(() =>
  import('#/stock/count/StockCountScreen').then((module) => module.StockCountScreen),
);

/** Products that were taken off the lists. */
export const stockArchivePage = page(() =>
  import('#/stock/list/StockArchivePage').then((module) => module.StockArchivePage),
);

/** "Ürünler": what a salesperson on his own sells. */
export const salesProductsPage = page(() =>
  import('#/stock/sales/SalesProductListPage').then((module) => module.SalesProductListPage),
);

/** "Stok raporları": for whoever sees costs. */
export const stockReportsPage = page(() =>
  import('#/stock/report/StockReportsPage').then((module) => module.StockReportsPage),
);
