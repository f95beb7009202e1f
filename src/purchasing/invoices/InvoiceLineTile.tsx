import Checkbox from '@mui/material/Checkbox';
import FormControlLabel from '@mui/material/FormControlLabel';
import { useRights } from '#/account/appState';
import { MoreActionsMenu } from '#/kit/controls/MoreActionsMenu';
import { showSnackMessage } from '#/kit/dialogs/showSnackMessage';
import { openDialog } from '#/kit/pages/pageStack';
import { formatLira } from '#/kit/text/money';
import { formatPercentTr, formatQuantityWithUnit } from '#/kit/text/numbers';
import { invoiceLineTotal, type StockLineRecord } from '#/model/purchaseInvoice';
import { InvoiceLineDialog } from '#/purchasing/invoices/InvoiceLineDialog';
import { correctsCost, priceUnlikeOrder } from '#/purchasing/invoices/invoiceDraft';
import { formatUnitPrice, invoiceLineUnitPrice } from '#/purchasing/invoices/invoiceSums';
import {
  lineUnitDiffersFromCard,
  linkLineToCard,
  matchStockCardForLine,
  unitQuestionText,
} from '#/purchasing/invoices/matchInvoiceLine';
import { matchLineToStock, resolveLineUnit } from '#/purchasing/invoices/resolveLineUnit';
import type { PurchaseInvoiceEditor } from '#/purchasing/invoices/useInvoiceEditor';
import styles from './InvoiceLineTile.module.css';

interface InvoiceLineTileProps {
  editor: PurchaseInvoiceEditor;
  line: StockLineRecord;
}

export function InvoiceLineTile({ editor, line }: InvoiceLineTileProps) {
  const { draft, context, latest, change, replaceInvoiceLine } = editor;
  const card = context.cards.find(({ id }) => id === line.stokId);
  const asksForUnit = lineUnitDiffersFromCard(line, card);
  const prices = priceUnlikeOrder(line, draft, context);

  function correctCost(isCorrected: boolean) {
    const others = latest().keptCosts.filter((id) => id !== line.stokId);
    change({ keptCosts: isCorrected ? others : [...others, line.stokId!] });
  }

  return (
    <li>
      <div className={styles.row}>
        <button
          type="button"
          className={styles.line}
          onClick={() =>
            card && asksForUnit ? resolveLineUnit(editor, line, card) : openInvoiceLineEditor(editor, line)
          }
        >
          <b>{line.ad}</b>
          <span>{lineText(line, card?.ad)}</span>
          {card && asksForUnit && <strong>{unitQuestionText(line, card)}</strong>}
        </button>
        <MoreActionsMenu
          tooltip={`${line.ad}: seçenekler`}
          actions={[
            { label: 'Stoktakiyle eşleştir', onSelected: () => matchLineToStock(editor, line) },
            ...(line.stokId
              ? [
                  {
                    label: 'Yeni kart aç',
                    onSelected: () => replaceInvoiceLine(line, { ...line, stokId: null }),
                  },
                ]
              : []),
            {
              label: 'Kalemi sil',
              destructive: true,
              onSelected: () => {
                change({ lines: latest().lines.filter((one) => one !== line) });
                showSnackMessage('Kalem silindi.');
              },
            },
          ]}
        />
      </div>
      {prices && !asksForUnit && (
        <CostCorrectionRow
          {...prices}
          unit={line.birim}
          isCorrected={correctsCost(line, draft, context)}
          onChanged={correctCost}
        />
      )}
    </li>
  );
}

function lineText(line: StockLineRecord, cardName: string | undefined): string {
  const quantity = formatQuantityWithUnit(line.birim, line.miktar);
  return [
    `${quantity} × ${formatUnitPrice(invoiceLineUnitPrice(line))} = ${formatLira(invoiceLineTotal(line))}`,
    `KDV ${formatPercentTr(line.kdvOrani)}`,
    cardName === undefined ? 'stokta yok · yeni kart açılır' : `stokta: ${cardName}`,
  ].join(' · ');
}

/** Adds a line, or edits this one. A line without a card looks for its own. */
export async function openInvoiceLineEditor(
  editor: PurchaseInvoiceEditor,
  line?: StockLineRecord,
): Promise<void> {
  const typed = await openDialog(InvoiceLineDialog, { line });
  const { latest, change, replaceInvoiceLine, context, page } = editor;
  if (!typed || !page.isOpen()) return;
  const card = typed.stokId ? undefined : matchStockCardForLine(context.cards, typed, latest().supplierId);
  const linked = linkLineToCard(typed, card);
  if (line) replaceInvoiceLine(line, linked);
  else change({ lines: [...latest().lines, linked] });
}

interface CostCorrectionRowProps {
  unit: string;
  isCorrected: boolean;
  /** What the whole invoice asks for one. */
  price: number;
  orderPrice: number;
  onChanged: (isCorrected: boolean) => void;
}

/** The invoice asks another price than the order did. */
function CostCorrectionRow(row: CostCorrectionRowProps) {
  const { unit, price, orderPrice, isCorrected, onChanged } = row;
  const { seesCosts } = useRights();
  const sign = price > orderPrice ? '+' : '−';
  const difference = formatLira(Math.abs(price - orderPrice));
  return (
    <div className={styles.correction}>
      <b>{`Siparişte ${formatLira(orderPrice)}/${unit} · fark ${sign}${difference}/${unit}`}</b>
      {seesCosts && (
        <>
          <FormControlLabel
            label="Maliyeti fatura fiyatına göre düzelt"
            control={<Checkbox checked={isCorrected} onChange={(_, checked) => onChanged(checked)} />}
          />
          <small>
            Gelen malın ortalama maliyeti fark kadar düzelir; miktar değişmez. Faturada siparişte olmayan eski
            bakiye varsa işareti kaldır.
          </small>
        </>
      )}
    </div>
  );
}
