import { formatLira } from '#/kit/text/money';
import { formatQuantityWithUnit } from '#/kit/text/numbers';
import { lineAmount } from '#/model/lineItem';
import { type QuoteRecord, quoteNetTotal } from '#/model/quote';
import styles from './SoldLines.module.css';

/** What the contract is about. */
export const SoldLines = ({ quote }: { quote: QuoteRecord }) => (
  <>
    <ul className={styles.lines}>
      {soldLineTexts(quote).map((line, index) => (
        <li key={index}>{line}</li>
      ))}
    </ul>
    <p className={styles.total}>Toplam {formatLira(quoteNetTotal(quote))}</p>
  </>
);

const soldLineTexts = ({ malzemeler, iscilik, indirim }: QuoteRecord) => [
  ...malzemeler.map(
    (line) =>
      `${line.ad}: ${formatQuantityWithUnit(line.birim, line.miktar)} · ${formatLira(lineAmount(line))}`,
  ),
  ...(iscilik > 0 ? [`İşçilik: ${formatLira(iscilik)}`] : []),
  ...(indirim > 0 ? [`İndirim: -${formatLira(indirim)}`] : []),
];
