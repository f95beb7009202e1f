import Button from '@mui/material/Button';
import type { ReactNode } from 'react';
import { useBusiness } from '#/account/appState';
import { Card } from '#/kit/frames/Card';
import { DashboardSectionTitle } from '#/kit/frames/DashboardSectionTitle';
import { pushScreen } from '#/kit/pages/pageStack';
import { toneColors } from '#/kit/statusTone';
import { formatMonthName } from '#/kit/text/dates';
import { formatMinutesShort } from '#/kit/text/durations';
import { formatLira, formatLiraIfKnown } from '#/kit/text/money';
import { describeCommissionRule } from '#/model/commissionRule';
import { commissionsPage } from '#/payroll/pages';
import type { SellerMonth, TechnicianMonth } from '#/reports/month/teamPerformance';
import styles from './TeamPerformanceCard.module.css';

interface TeamPerformanceCardProps {
  month: Date;
  sellers: readonly SellerMonth[];
  technicians: readonly TechnicianMonth[];
}

/** Who sold what, and who finished what, this month. */
export function TeamPerformanceCard({ month, sellers, technicians }: TeamPerformanceCardProps) {
  const { primKurali } = useBusiness();
  return (
    <Card>
      <DashboardSectionTitle title={`${formatMonthName(month)} · ekip performansı`} />
      {sellers.length + technicians.length === 0 && (
        <p className={styles.quiet}>Bu ay biten iş ve satış yok.</p>
      )}
      {sellers.length > 0 && (
        <>
          <Table heads={['Satışçı', 'Satış', 'Ciro', 'Prim']}>
            {sellers.map(({ name, sales, turnover, commission }, index) => (
              <tr key={index}>
                <td>{name}</td>
                <td>{sales}</td>
                <td>{formatLira(turnover)}</td>
                <td>{formatLiraIfKnown(commission)}</td>
              </tr>
            ))}
          </Table>
          <div className={styles.commission}>
            <p className={styles.quiet}>
              {primKurali.oran > 0
                ? `Prim: ${describeCommissionRule(primKurali)}. Kapanış farkı düşülmüş net tutar Satışçı primi sayfasında.`
                : "Prim kuralı girilmedi; İşletmem > Satışçı primi'nden girilir."}
            </p>
            <Button onClick={() => pushScreen(commissionsPage)}>Satışçı primi</Button>
          </div>
        </>
      )}
      {technicians.length > 0 && (
        <Table heads={['Usta', 'Biten iş', 'Ortalama süre', 'Hak ediş', 'Eksik çıkan']}>
          {technicians.map(({ name, finished, averageMinutes, pay, incomplete }) => (
            <tr key={name}>
              <td>{name}</td>
              <td>{finished}</td>
              <td>{averageMinutes > 0 ? formatMinutesShort(averageMinutes) : '—'}</td>
              <td>{pay > 0 ? formatLira(pay) : '—'}</td>
              <td style={{ color: toneColors(incomplete > 0 ? 'uyari' : 'tamam').color }}>{incomplete}</td>
            </tr>
          ))}
        </Table>
      )}
    </Card>
  );
}

const Table = ({ heads, children }: { heads: string[]; children: ReactNode }) => (
  <div className={styles.room}>
    <table className={styles.table}>
      <thead>
        <tr>
          {heads.map((head) => (
            <th key={head} scope="col">
              {head}
            </th>
          ))}
        </tr>
      </thead>
      <tbody>{children}</tbody>
    </table>
  </div>
);
