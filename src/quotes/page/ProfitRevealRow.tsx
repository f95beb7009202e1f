import { useBusiness } from '#/account/appState';
import { formatLira } from '#/kit/text/money';
import { type QuoteRecord, quoteNetTotal } from '#/model/quote';
import { missingCostText, quoteMaterialCost, quoteMissingCostLines } from '#/model/quoteMaterialCost';
import { vatChoiceOf } from '#/model/user';
import { costVatNote } from '#/model/vat';
import { ProfitToggleButton } from '#/quotes/ProfitToggleButton';
import { profitColor, profitText } from '#/quotes/profitText';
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
  const missing = quoteMissingCostLines(quote, costs);
  const net = quoteNetTotal(quote);
  const business = useBusiness();
  if (cost < 1) return null;
  return (
    <div className={styles.row}>
      {shown && (
        <span className={styles.text} style={{ color: profitColor(net, cost, missing) }}>
          Alış{costVatNote(vatChoiceOf(quote, business), business)} {formatLira(cost)} · kâr{' '}
          {profitText(net, cost)} · müşteri görmez
          {missing > 0 && <small>{missingCostText(missing)}</small>}
        </span>
      )}
      <ProfitToggleButton shown={shown} onToggle={onToggle} />
    </div>
  );
}
