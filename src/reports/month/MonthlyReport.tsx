import { useBusiness } from '#/account/appState';
import { Card } from '#/kit/frames/Card';
import { formatLira } from '#/kit/text/money';
import type { CollectionRecord } from '#/model/collection';
import type { JobRecord } from '#/model/job';
import { BarChart } from '#/reports/month/BarChart';
import type { ProfitReportFigures } from '#/reports/month/computeProfitFigures';
import { sixMonthBars } from '#/reports/month/monthlyCollections';
import { profitExplanation, profitReport, type ReportRow, workSummary } from '#/reports/month/profitReport';
import styles from './MonthlyReport.module.css';

interface MonthlyReportProps {
  figures: ProfitReportFigures;
  /** All of the month, those too that came from a sale. */
  jobs: readonly JobRecord[];
  collectionsOfHalfYear: readonly CollectionRecord[];
}

export function MonthlyReport({ figures, jobs, collectionsOfHalfYear }: MonthlyReportProps) {
  const { work, notes, warnings, cash, cashNotes } = profitReport(figures, useBusiness(), formatLira);
  return (
    <>
      <Card>
        <p className={styles.summary}>{workSummary(jobs, figures.salesCount)}</p>
        <AmountRows rows={work} />
        {notes.map((note) => (
          <p key={note} className={styles.note}>
            {note}
          </p>
        ))}
        <TotalRow label="Kâr" amount={figures.profit} />
        {warnings.map((warning) => (
          <p key={warning} className={styles.note}>
            {warning}
          </p>
        ))}
      </Card>
      <Card title="Nakit akışı">
        <AmountRows rows={cash} />
        <TotalRow label="Net (gelir − gider)" amount={figures.money.net} />
        {cashNotes.map((note) => (
          <p key={note} className={styles.note}>
            {note}
          </p>
        ))}
      </Card>
      <Card title="Son 6 ay tahsilat">
        <BarChart label="Son 6 ay tahsilat" bars={sixMonthBars(collectionsOfHalfYear, figures.start)} />
      </Card>
      <p className={styles.note}>{profitExplanation} (Kasa'daki Net ile aynı).</p>
    </>
  );
}

const signedLira = (amount: number) => `${amount < 0 ? '−' : ''}${formatLira(Math.abs(amount))}`;

const AmountRows = ({ rows }: { rows: readonly ReportRow[] }) =>
  rows.map(({ label, amount }) => (
    <p key={label} className={styles.row}>
      {label}
      <span className={styles.amount}>{signedLira(amount)}</span>
    </p>
  ));

const TotalRow = ({ label, amount }: ReportRow) => (
  <p className={styles.total}>
    {label}
    <span className={amount < 0 ? styles.loss : styles.amount}>{signedLira(amount)}</span>
  </p>
);
