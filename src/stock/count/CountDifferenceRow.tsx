import { useRights } from '#/account/appState';
import { formatLira } from '#/kit/text/money';
import { formatDecimalTr } from '#/kit/text/numbers';
import type { countDifferences } from '#/model/stockCount';
import { signedQuantityText } from '#/stock/count/signedQuantityText';
import styles from './CountDifferenceRow.module.css';

type FoundDifference = ReturnType<typeof countDifferences>[number];

/** What should have been there, what was, and what that is worth. */
export function CountDifferenceRow({ line, difference }: FoundDifference) {
  const { seesCosts } = useRights();
  const { beklenen, sayilan, fark, tutar } = difference;
  return (
    <div className={styles.row}>
      <span className={styles.texts}>
        <b>{line.ad}</b>
        <small>
          Sistemde {formatDecimalTr(beklenen)} {line.birim} · sayılan {formatDecimalTr(sayilan)} {line.birim}
        </small>
      </span>
      <span className={styles.figures}>
        <b className={fark < 0 ? styles.missing : styles.more}>{signedQuantityText(line.birim, fark)}</b>
        {tutar !== 0 && seesCosts && <small>{formatLira(Math.abs(tutar))}</small>}
      </span>
    </div>
  );
}
