import { toneColors } from '#/kit/statusTone';
import { formatLira } from '#/kit/text/money';
import { type QuoteRecord, quoteNetTotal } from '#/model/quote';
import { quoteMaterialCost } from '#/model/quoteMaterialCost';
import { ProfitToggleButton } from '#/quotes/ProfitToggleButton';
import { profitText } from '#/quotes/profitText';
import { useCostsOfQuote } from '#/quotes/useQuoteCosts';
import styles from './ProfitRevealRow.module.css';

interface ProfitRevealRowProps {
  quote: QuoteRecord;
  shown: boolean;
  onToggle: (shown: boolean) => void;
}

/** What the business earns on the quote, for those who may know. */
export function ProfitRevealRow({ quote, shown, onToggle }: ProfitRevealRowProps) {
  const costs = useCostsOfQuote(quote.id);
  const cost = quoteMaterialCost(quote, costs);
  const net = quoteNetTotal(quote);
  if (cost < 1) return null;
  return (
    <div className={styles.row}>
      {shown && (
        <span
          className={styles.text}
          style={{ color: net < cost ? 'var(--danger)' : toneColors('tamam').color }}
        >
          Alış{costs.isBusinessAccount && ' (KDV hariç)'} {formatLira(cost)} · kâr {profitText(net, cost)} ·
          müşteri görmez
        </span>
      )}
      <ProfitToggleButton shown={shown} onToggle={onToggle} />
    </div>
  );
}
