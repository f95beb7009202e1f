import { PageWidthBox } from '#/kit/frames/PageWidthBox';
import { TopBar } from '#/kit/frames/TopBar';
import { stockAvailabilityText } from '#/model/stockLevel';
import type { ProductProps } from '#/stock/pages';
import { useStockCard } from '#/stock/useStockCard';

export function ProductPage({ cardId }: ProductProps) {
  const card = useStockCard(cardId);
  return (
    <>
      <TopBar title={card?.ad ?? 'Ürün'} />
      <PageWidthBox>{card && <p>{stockAvailabilityText(card)}</p>}</PageWidthBox>
    </>
  );
}
