import { useAppState, useBusiness } from '#/account/appState';
import { within } from '#/data/cloudFailure';
import { loadStockCardMovements } from '#/data/stockQueries';
import { useBusy } from '#/kit/controls/useBusy';
import { pushScreen } from '#/kit/pages/pageStack';
import { usePage } from '#/kit/pages/usePage';
import { pdfPreviewPage } from '#/kit/pdf/pages';
import { formatDateDdMmYyyy } from '#/kit/text/dates';
import { fileSlug } from '#/kit/text/fileNames';
import { saveWorkbook } from '#/kit/xlsx/saveWorkbook';
import type { StockCardRecord } from '#/model/stockCard';
import type { StockMovementRecord } from '#/model/stockMovement';
import { buildStockStatementPdf } from '#/stock/movements/buildStockStatementPdf';
import {
  type MovementPlace,
  movementsIn,
  prepareStatementRows,
} from '#/stock/movements/prepareStatementRows';
import { statementSpreadsheetRows } from '#/stock/movements/statementSpreadsheetRows';

interface Shown {
  card: StockCardRecord;
  /** Those on the screen: the last two hundred. */
  movements: readonly StockMovementRecord[];
  place: MovementPlace | null;
}

/** The product's last thousand movements, as a sheet or on paper; without a connection those on the screen. */
export function useStatementExport({ card, movements, place }: Shown) {
  const { repository } = useAppState();
  const business = useBusiness();
  const { isOpen } = usePage();
  const [isBusy, runOnce] = useBusy();

  async function loadStockStatementData() {
    const all = await within(15, loadStockCardMovements(repository, card.id)).catch(() => movements);
    return prepareStatementRows(movementsIn(all, place), repository.maySeeCosts);
  }

  const exportStockMovementsXlsx = async () => {
    const rows = statementSpreadsheetRows(await loadStockStatementData(), card.birim);
    await saveWorkbook(stockStatementFileName(card, 'xlsx', new Date()), new Map([['Hareketler', rows]]));
  };

  const openStockStatementPdf = async () => {
    const statement = await loadStockStatementData();
    if (!isOpen()) return;
    const now = new Date();
    const printed = { statement, card, business, place: place ? placeLabels[place] : '', now };
    void pushScreen(pdfPreviewPage, {
      title: 'Stok ekstresi',
      fileName: stockStatementFileName(card, 'pdf', now),
      build: () => buildStockStatementPdf(printed),
    });
  };

  return {
    isBusy,
    saveSheet: () => runOnce(exportStockMovementsXlsx),
    openPdf: () => runOnce(openStockStatementPdf),
  };
}

export const placeLabels: Record<MovementPlace, string> = { depo: 'Ana depo', arac: 'Araçlar' };

const stockStatementFileName = ({ ad }: StockCardRecord, extension: string, now: Date) =>
  `ortafel-stok-ekstresi-${fileSlug(ad, 'stok').slice(0, 40)}-${formatDateDdMmYyyy(now).replaceAll('.', '-')}.${extension}`;
