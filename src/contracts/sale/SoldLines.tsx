import { useBusiness } from '#/account/appState';
import { formatLira } from '#/kit/text/money';
import { formatQuantityWithUnit } from '#/kit/text/numbers';
import { lineAmount } from '#/model/lineItem';
import { type QuoteRecord, quoteNetTotal } from '#/model/quote';
import { vatChoiceOf, vatNotes } from '#/model/user';
import styles from './SoldLines.module.css';

/** What the contract is about. */
export function SoldLines({ quote }: { quote: QuoteRecord }) {
  const vatNote = vatNotes[vatChoiceOf(quote, useBusiness())];
  return (
    <>
      <ul className={styles.lines}>
        {soldLineTexts(quote).map((line, index) => (
          <li key={index}>{line}</li>
        ))}
      </ul>
      <p className={styles.total}>Toplam {formatLira(quoteNetTotal(quote))}</p>
      {vatNote && <p className={styles.note}>{vatNote}</p>}
    </>
  );
}

const soldLineTexts = ({ malzemeler, iscilik, indirim }: QuoteRecord) => [
  ...malzemeler.map(
    (line) =>
      `${line.ad}: ${formatQuantityWithUnit(line.birim, line.miktar)} · ${formatLira(lineAmount(line))}`,
  ),
  ...(iscilik > 0 ? [`İşçilik: ${formatLira(iscilik)}`] : []),
  ...(indirim > 0 ? [`İndirim: -${formatLira(indirim)}`] : []),
];
