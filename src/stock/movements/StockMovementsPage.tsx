import { useAppState } from '#/account/appState';
import { watchStockMovementsOfItem } from '#/data/stockQueries';
import { useWatch } from '#/data/useWatch';
import { PageWidthBox } from '#/kit/frames/PageWidthBox';
import { TopBar } from '#/kit/frames/TopBar';
import { formatQuantityWithUnit } from '#/kit/text/numbers';
import { ListRow } from '#/kit/views/ListRow';
import { movementKindLabel } from '#/model/stockMovement';
import { useStockCard } from '#/stock/useStockCard';

export function StockMovementsPage({ cardId }: { cardId: string }) {
  const { repository } = useAppState();
  const card = useStockCard(cardId);
  const { value = [] } = useWatch(() => watchStockMovementsOfItem(repository, cardId), [repository, cardId]);
  return (
    <>
      <TopBar title={card ? `${card.ad} · hareketler` : 'Hareketler'} />
      <PageWidthBox>
        {value.map((movement) => (
          <ListRow
            key={movement.id}
            title={movementKindLabel(movement)}
            trailing={formatQuantityWithUnit(movement.birim, movement.miktar)}
          />
        ))}
      </PageWidthBox>
    </>
  );
}
