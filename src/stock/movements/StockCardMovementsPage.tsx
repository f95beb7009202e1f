import { useQuery } from '#/account/useQuery';
import { watchStockMovementsOfItem } from '#/data/stockQueries';
import { PageWidthBox } from '#/kit/frames/PageWidthBox';
import { TopBar } from '#/kit/frames/TopBar';
import { EmptyState } from '#/kit/views/EmptyState';
import { LoadingView } from '#/kit/views/LoadingView';
import { ReadErrorView } from '#/kit/views/ReadErrorView';
import { StockMovements } from '#/stock/movements/StockMovements';
import { useStockCard } from '#/stock/useStockCard';
import IconMovements from '~icons/ic/round-swap-vert';

/** Every time that a product came in or went out, newest first. */
export function StockCardMovementsPage({ cardId }: { cardId: string }) {
  const card = useStockCard(cardId);
  const { value: movements, error, retry } = useQuery(watchStockMovementsOfItem, cardId);

  function content() {
    if (error && !movements) return <ReadErrorView title="Hareketler açılamadı." onRetry={retry} />;
    if (card === null) return <EmptyState icon={IconMovements} message="Ürün bulunamadı." />;
    if (!movements || !card) return <LoadingView />;
    if (movements.length > 0) return <StockMovements card={card} movements={movements} />;
    return (
      <EmptyState
        icon={IconMovements}
        message="Henüz hareket yok. Bundan sonra her giriş ve çıkış burada görünür; silinmez."
      />
    );
  }

  return (
    <>
      <TopBar title={card ? `${card.ad} · hareketler` : 'Hareketler'} />
      <PageWidthBox>{content()}</PageWidthBox>
    </>
  );
}
