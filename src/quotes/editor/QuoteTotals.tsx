import { formatLira } from '#/kit/text/money';
import { showsBlindLossCheck } from '#/model/quoteApproval';
import { linesCostWithStock, linesWithoutCost } from '#/model/quoteFigures';
import { missingCostText } from '#/model/quoteMaterialCost';
import { vatNotes } from '#/model/user';
import { costBesidePrice, costVatNote } from '#/model/vat';
import type { QuoteEditor } from '#/quotes/editor/useQuoteEditor';
import { LabelValueRow } from '#/quotes/LabelValueRow';
import { QuoteMarginNotice } from '#/quotes/lines/QuoteMarginNotice';
import { ProfitToggleButton } from '#/quotes/ProfitToggleButton';
import { profitColor, profitText } from '#/quotes/profitText';
import styles from './sections.module.css';

interface QuoteTotalsProps {
  editor: QuoteEditor;
  showsProfit: boolean;
  onToggleProfit: (shown: boolean) => void;
}

export function QuoteTotals({ editor, showsProfit, onToggleProfit }: QuoteTotalsProps) {
  const { form, edit, figures, costs, vatChoice } = editor;
  const { subtotal, discount, net } = figures;
  const cost = costBesidePrice(linesCostWithStock(form.malzemeler, costs), vatChoice, edit.business);
  const missing = linesWithoutCost(form.malzemeler, costs);
  // New lines come from lists whose prices mean something else by now.
  const vatNote = vatChoice === edit.business.fiyatKdv ? '' : vatNotes[vatChoice];
  return (
    <section className={styles.totals} aria-label="Toplam">
      {discount > 0 && (
        <>
          <LabelValueRow label="Ara toplam" value={formatLira(subtotal)} />
          <LabelValueRow label="İndirim" value={`−${formatLira(discount)}`} />
        </>
      )}
      <LabelValueRow label="Toplam" value={formatLira(net)} emphasised />
      {vatNote && <p className={styles.hint}>{vatNote}</p>}
      {showsBlindLossCheck(edit) && (
        <QuoteMarginNotice
          lines={form.malzemeler}
          amount={net}
          lossText="Bu fiyatla teklif alış fiyatının altında kalıyor."
        />
      )}
      {cost > 0 && showsProfit && (
        <>
          <LabelValueRow
            label={`Alış toplamı${costVatNote(vatChoice, edit.business)}`}
            value={formatLira(cost)}
          />
          <LabelValueRow
            label="Kârın"
            value={profitText(net, cost)}
            emphasised
            color={profitColor(net, cost, missing)}
          />
          {missing > 0 && <p className={styles.missing}>{missingCostText(missing)}</p>}
        </>
      )}
      {cost > 0 && (
        <div className={styles.profit}>
          {showsProfit && <span>Alış ve kâr müşteriye gönderilen teklifte görünmez.</span>}
          <ProfitToggleButton shown={showsProfit} onToggle={onToggleProfit} />
        </div>
      )}
    </section>
  );
}
