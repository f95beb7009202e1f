import { TopBar } from '#/kit/frames/TopBar';
import { EmptyState } from '#/kit/views/EmptyState';
import { LoadingView } from '#/kit/views/LoadingView';
import { ProductEditor } from '#/stock/card/ProductEditor';
import type { ProductProps } from '#/stock/pages';
import { useStockCard } from '#/stock/useStockCard';
import IconInventory from '~icons/ic/outline-inventory-2';

/** A product of the stock, or a new one. */
export function StockCardEditorPage({ cardId, initialBarcode, isForQuotes = false }: ProductProps) {
  const card = useStockCard(cardId);
  if (!cardId || card) {
    return (
      <ProductEditor card={card ?? undefined} initialBarcode={initialBarcode} isForQuotes={isForQuotes} />
    );
  }
  return (
    <>
      <TopBar title="Ürün" />
      {card === null ? <EmptyState icon={IconInventory} message="Ürün bulunamadı." /> : <LoadingView />}
    </>
  );
}
