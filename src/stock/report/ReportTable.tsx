/*
 * Renders a built report as an optional summary, a capped list of rows and a closing note that
 * counts the rows held back.
 */
import { RowList } from '#/kit/frames/RowList';
import { ListRow } from '#/kit/views/ListRow';
import { Note } from '#/kit/views/Note';
import { RowAmount } from '#/kit/views/RowAmount';
import type { StockReportResult } from '#/stock/report/stockReport';
import styles from './ReportTable.module.css';

/** The rest stands in the sheet. */
const mostLines = 200;

export function ReportTable({ report: { summary, rows } }: { report: StockReportResult }) {
  // The summary takes one of the 200 places: with it 199 rows are shown, without it 200. Of 250
  // rows under a summary, the note then counts 51.
  const shown = rows.slice(0, summary ? mostLines - 1 : mostLines);
  const left = rows.length - shown.length;
  return (
    <>
      {summary && <p className={styles.summary}>{summary}</p>}
      {shown.length > 0 && (
        <RowList>
          {shown.map(({ title, subtitle, value, secondValue }, index) => (
            <li key={index}>
              <ListRow
                title={title}
                detail={subtitle}
                trailing={<RowAmount detail={secondValue}>{value}</RowAmount>}
              />
            </li>
          ))}
        </RowList>
      )}
      {left > 0 && <Note>ve {left} satır daha (Excel'de hepsi)</Note>}
    </>
  );
}
