import type { DataRepository } from '#/data/repository';
import { showSnackMessage } from '#/kit/dialogs/showSnackMessage';
import { pushScreen } from '#/kit/pages/pageStack';
import { scanCode } from '#/kit/scanner/scanCode';
import type { StockCardRecord } from '#/model/stockCard';
import { printedBarcode } from '#/model/stockSearch';
import { showStockInDialog } from '#/stock/goodsIn/showStockInDialog';
import { productPage } from '#/stock/pages';

interface Scan {
  /** Those on the list; an archived card doesn't answer to its code. */
  cards: readonly StockCardRecord[];
  repository: DataRepository;
  isOpen: () => boolean;
  onSearch: (text: string) => void;
}

/** Leads to what the package in hand is mostly scanned for: goods that came in, or a new product. */
export async function scanStockBarcode({ cards, repository, isOpen, onSearch }: Scan): Promise<void> {
  const code = await scanCode();
  if (!code || !isOpen()) return;
  const printed = printedBarcode(code);
  const [card, ...others] = cards.filter(({ barkod }) => printedBarcode(barkod) === printed);
  if (!repository.rights.managesStock) {
    if (card) onSearch(printed);
    else showSnackMessage('Bu barkodla ürün yok.');
  } else if (!card) {
    void pushScreen(productPage, { initialBarcode: code });
  } else if (others.length === 0) {
    await showStockInDialog(card, repository);
  } else {
    onSearch(printed);
    showSnackMessage(`Bu barkod ${others.length + 1} kartta var; listeden doğru kartı seç.`);
  }
}
