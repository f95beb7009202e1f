import { useBusiness, useRights } from '#/account/appState';
import { MoneyField } from '#/kit/controls/MoneyField';
import { enteredAmount, formatLira } from '#/kit/text/money';
import { roundAwayFromZero } from '#/kit/text/numbers';
import type { QuoteRecord } from '#/model/quote';
import type { UserRecord } from '#/model/user';
import { costBesidePrice, costVatNote } from '#/model/vat';
import { type LineForm, quantityInBaseUnit } from '#/quotes/lines/lineForm';
import { PriceHistoryChart } from '#/stock/PriceHistoryChart';
import { priceHistoryFromQuotes, priceHistorySummary } from '#/stock/priceHistory';
import styles from './LineItemSheet.module.css';

interface LineCostSectionProps {
  form: LineForm;
  /** Of its price. */
  vatChoice: UserRecord['fiyatKdv'];
  onChanged: (changes: Partial<LineForm>) => void;
  quotes: readonly QuoteRecord[];
}

/** What the line earns, for who may see it, and what was asked for the same product before. */
export function LineCostSection({ form, vatChoice, onChanged, quotes }: LineCostSectionProps) {
  const { seesCosts } = useRights();
  const history = priceHistoryFromQuotes(quotes, form.ad, form.stokId);
  const trend = priceHistorySummary(history);
  return (
    <>
      {seesCosts && <Cost form={form} vatChoice={vatChoice} onChanged={onChanged} />}
      {history.length > 0 && (
        <div className={styles.history}>
          <p className={styles.note}>Bu ürüne verdiğin fiyatlar</p>
          {trend && <p className={styles.trend}>{trend}</p>}
          <PriceHistoryChart entries={history} height={80} />
        </div>
      )}
    </>
  );
}

function Cost({ form, vatChoice, onChanged }: Omit<LineCostSectionProps, 'quotes'>) {
  const business = useBusiness();
  const quantity = quantityInBaseUnit(form) ?? 0;
  const entered = enteredAmount(form.birimMaliyet);
  const cost = costBesidePrice(entered, vatChoice, business);
  const vatNote = costVatNote(vatChoice, business);
  // Of all pieces together, as in the total: with the VAT of a metre rounded, a hundred metres would be far off.
  const profit =
    roundAwayFromZero(enteredAmount(form.birimFiyat) * quantity) -
    costBesidePrice(roundAwayFromZero(entered * quantity), vatChoice, business);
  return (
    <div className={styles.cost}>
      {business.isletme ? (
        <p className={styles.note}>
          {cost < 1
            ? 'Maliyet, ürün stokta fiyatlanınca hesaplanır.'
            : `Stoktaki maliyet${vatNote}: ${formatLira(cost)}/${form.birim} · müşteri görmez`}
        </p>
      ) : (
        <MoneyField
          // He types what he paid, and reads without VAT what it costs him.
          label={`Alış fiyatı (${form.birim}${vatNote ? ', KDV dahil)' : ') · müşteri görmez'}`}
          value={form.birimMaliyet}
          onChange={(birimMaliyet) => onChanged({ birimMaliyet })}
        />
      )}
      {cost > 0 && quantity > 0 && (
        <p className={styles.amount} style={{ color: profit < 0 ? 'var(--warning)' : 'var(--done)' }}>
          Bu kalemden kârın: {formatLira(profit)}
        </p>
      )}
    </div>
  );
}
