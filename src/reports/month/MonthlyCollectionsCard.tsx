import Button from '@mui/material/Button';
import { Card } from '#/kit/frames/Card';
import { DashboardSectionTitle } from '#/kit/frames/DashboardSectionTitle';
import { toneColors } from '#/kit/statusTone';
import { formatMonthName } from '#/kit/text/dates';
import { formatLira } from '#/kit/text/money';
import { roundAwayFromZero } from '#/kit/text/numbers';
import { FitText } from '#/kit/views/FitText';
import type { CollectionRecord } from '#/model/collection';
import { paidWholesalersText } from '#/model/ledgerFigures';
import { BarChart } from '#/reports/month/BarChart';
import type { MoneyOfPeriod } from '#/reports/month/moneyOfPeriod';
import { dailyBars } from '#/reports/month/monthlyCollections';
import IconFlag from '~icons/ic/outline-flag';
import styles from './MonthlyCollectionsCard.module.css';

interface MonthlyCollectionsCardProps {
  today: Date;
  /** Of this month, as all that follows. */
  collections: readonly CollectionRecord[];
  money: MoneyOfPeriod;
  turnover: number;
  /** 0 while there is none. */
  target: number;
  onSetTarget: () => void;
}

/** What came in day by day, how far the month's target is, and what is left of the money. */
export function MonthlyCollectionsCard(props: MonthlyCollectionsCardProps) {
  const { today, collections, money, turnover, target, onSetTarget } = props;
  const { collected, paidWholesalers, otherIncome, withStaff, expense, net } = money;
  const title = `${formatMonthName(today)} · günlük tahsilat`;
  const notes = [
    otherIncome > 0 && `Net'e ${formatLira(otherIncome)} diğer gelir dahil.`,
    withStaff > 0 && `Ekipte duran ${formatLira(withStaff)} kasaya girince Net'e eklenir.`,
    withStaff < 0 && `Net'e ekibin önceki aylardan teslim ettiği ${formatLira(-withStaff)} dahil.`,
    paidWholesalers > 0 && paidWholesalersText(formatLira(paidWholesalers)),
  ];
  return (
    <Card>
      <DashboardSectionTitle
        title={title}
        trailing={<span className={styles.turnover}>Ciro {formatLira(turnover)}</span>}
      />
      {target < 1 ? (
        <Button className={styles.setTarget} startIcon={<IconFlag />} onClick={onSetTarget}>
          Aylık ciro hedefi koy
        </Button>
      ) : (
        <>
          <span className={styles.track}>
            <span style={{ width: `${Math.min(turnover / target, 1) * 100}%` }} />
          </span>
          <p className={styles.target}>
            Hedefin %{roundAwayFromZero((turnover * 100) / target)} kısmı · hedef {formatLira(target)}
            <Button size="small" onClick={onSetTarget}>
              Değiştir
            </Button>
          </p>
        </>
      )}
      <BarChart label={title} bars={dailyBars(collections, today)} />
      <dl className={styles.figures}>
        <Figure label="Tahsilat" amount={collected} />
        <Figure label="Gider" amount={expense} />
        <Figure label="Net" amount={net} color={toneColors(net < 0 ? 'uyari' : 'tamam').color} />
      </dl>
      {notes.map(
        (note) =>
          note && (
            <p key={note} className={styles.note}>
              {note}
            </p>
          ),
      )}
    </Card>
  );
}

const Figure = ({ label, amount, color }: { label: string; amount: number; color?: string }) => (
  <div>
    <dt>{label}</dt>
    <dd style={{ color }}>
      <FitText>{formatLira(amount)}</FitText>
    </dd>
  </div>
);
