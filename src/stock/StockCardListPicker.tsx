import { SheetFrame } from '#/kit/dialogs/DialogFrame';
import { formatQuantityWithUnit } from '#/kit/text/numbers';
import { joinNonBlankWithDot } from '#/kit/text/phrases';
import type { StockCardRecord } from '#/model/stockCard';
import { StockCardSearch } from '#/stock/StockCardSearch';

interface StockCardListPickerProps {
  cards: readonly StockCardRecord[];
  close: (card?: StockCardRecord) => void;
}

export function StockCardListPicker({ cards, close }: StockCardListPickerProps) {
  return (
    <SheetFrame title="Ürün seç">
      <div style={{ height: '65vh' }}>
        <StockCardSearch
          cards={cards}
          placeholder="Ürün adı, kodu ya da barkodu"
          autoFocus
          emptyText="Aramana uyan ürün yok."
          detailOf={({ kod, birim, miktar }) =>
            joinNonBlankWithDot([kod, `Depoda ${formatQuantityWithUnit(birim, miktar)}`])
          }
          onChosen={close}
        />
      </div>
    </SheetFrame>
  );
}
