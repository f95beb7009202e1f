import { Note } from '#/kit/views/Note';
import type { StockReport } from '#/stock/report/stockReport';
import styles from './ReportTable.module.css';

/** The rest stands in the sheet. */
const mostLines = 200;

export function ReportTable({ report: { summary, rows } }: { report: StockReport }) {
  const shown = rows.slice(0, summary ? mostLines - 1 : mostLines);
  const left = rows.length - shown.length;
  return (
    <>
      {summary && <p className={styles.summary}>{summary}</p>}
      {shown.length > 0 && (
        <ul className={styles.rows}>
          {shown.map(({ title, subtitle, value, secondValue }, index) => (
            <li key={index} className={styles.row}>
              <span className={styles.texts}>
                <b>{title}</b>
                {subtitle && <small>{subtitle}</small>}
              </span>
              <span className={styles.figures}>
                <b>{value}</b>
                {secondValue && <small>{secondValue}</small>}
              </span>
            </li>
          ))}
        </ul>
      )}
      {left > 0 && <Note>ve {left} satır daha (Excel'de hepsi)</Note>}
    </>
  );
}
