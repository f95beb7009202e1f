import { trackPendingWrite } from '#/data/pendingWrites';
import type { DataRepository } from '#/data/repository';
import { confirmAction } from '#/kit/dialogs/confirmAction';
import { formatQuantityWithUnit } from '#/kit/text/numbers';
import type { StockCardRecord } from '#/model/stockCard';
import { archiveWrite } from '#/stock/stockCardWrites';

export const confirmArchive = (
  { ad, birim, miktar }: StockCardRecord,
  isForQuotes: boolean,
): Promise<boolean> =>
  confirmAction({
    title: 'Ürün arşive alınsın mı?',
    text: `${ad} listelerden ve seçicilerden kalkar. ${
      isForQuotes
        ? "Eski tekliflerdeki satırlar kaybolmaz; Ürünler sayfasındaki Arşiv'den geri alabilirsin."
        : `Stoktaki ${formatQuantityWithUnit(birim, miktar)} ve eski işlerdeki satırlar kaybolmaz; stok sayfasındaki Arşiv'den geri alabilirsin.`
    }`,
    yes: 'Arşive al',
    destructive: false,
  });

export const setStockCardArchived = (cardId: string, archive: boolean, repository: DataRepository): void =>
  trackPendingWrite([archiveWrite(cardId, archive, repository)], 'Stok kartı');
