import { openDialog } from '#/kit/pages/pageStack';
import type { StockLineRecord } from '#/model/purchaseInvoice';
import type { StockCardRecord } from '#/model/stockCard';
import {
  convertLineToCardUnit,
  lineUnitDiffersFromCard,
  linkLineToCard,
} from '#/purchasing/invoices/matchInvoiceLine';
import { UnitFactorDialog } from '#/purchasing/invoices/UnitFactorDialog';
import type { PurchaseInvoiceEditor } from '#/purchasing/invoices/useInvoiceEditor';
import { pickStockItem } from '#/stock/pickStockItem';

/** Asks how many of the card's units are in one of the line's. False when the line stays as it is. */
export async function resolveLineUnit(
  { latest, replaceInvoiceLine, page }: PurchaseInvoiceEditor,
  line: StockLineRecord,
  card: StockCardRecord,
): Promise<boolean> {
  const factor = await openDialog(UnitFactorDialog, { line, card });
  const converted = factor && convertLineToCardUnit(line, card, factor);
  if (!converted || !page.isOpen() || !latest().lines.includes(line)) return false;
  replaceInvoiceLine(line, converted);
  return true;
}

/** "Stoktakiyle eşleştir": a card whose unit remains unclear isn't linked. */
export async function matchLineToStock(editor: PurchaseInvoiceEditor, line: StockLineRecord): Promise<void> {
  const card = await pickStockItem(line.ad);
  if (!card || !editor.page.isOpen()) return;
  const linked = linkLineToCard(line, card);
  if (!lineUnitDiffersFromCard(linked, card)) return editor.replaceInvoiceLine(line, linked);
  const factor = await openDialog(UnitFactorDialog, { line: linked, card });
  const converted = factor && convertLineToCardUnit(linked, card, factor);
  if (converted && editor.page.isOpen()) editor.replaceInvoiceLine(line, converted);
}
