import Button from '@mui/material/Button';
import { useAppState, useBusiness, useCurrentUser } from '#/account/appState';
import { useLive } from '#/data/useLive';
import { SheetFrame } from '#/kit/dialogs/DialogFrame';
import type { StockCardRecord } from '#/model/stockCard';
import { isSalesRepresentative } from '#/model/user';
import { stockRowTexts } from '#/quotes/lines/stockRowTexts';
import { StockCardSearch } from '#/stock/StockCardSearch';

interface LineStockListProps {
  title: string;
  onChosen: (card: StockCardRecord) => void;
  onWriteByHand: () => void;
}

/** The products to put on a line. */
export function LineStockList({ title, onChosen, onWriteByHand }: LineStockListProps) {
  const cards = useLive(useAppState().activeStockCards);
  const viewer = { person: useCurrentUser(), business: useBusiness() };
  const hasStock = !isSalesRepresentative(viewer.business);
  return (
    <SheetFrame title={title} actions={<Button onClick={onWriteByHand}>Elle yazacağım</Button>}>
      <div style={{ height: '60vh' }}>
        <StockCardSearch
          autoFocus
          cards={cards}
          placeholder={hasStock ? 'Stokta ara (ad ya da barkod)' : 'Ürünlerimde ara (ad ya da barkod)'}
          emptyText={hasStock ? 'Stokta eşleşen ürün yok.' : 'Ürünlerinde eşleşen yok.'}
          detailOf={(card) => stockRowTexts(card, viewer).detail}
          markOf={(card) => stockRowTexts(card, viewer).mark}
          onChosen={onChosen}
        />
      </div>
    </SheetFrame>
  );
}
