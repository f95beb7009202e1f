import Button from '@mui/material/Button';
import { type MonthPeriod, nextPeriod, previousPeriod } from '#/kit/text/periods';
import IconPrevious from '~icons/ic/round-chevron-left';
import IconNext from '~icons/ic/round-chevron-right';
import styles from './PeriodSwitcher.module.css';

interface PeriodSwitcherProps {
  period: MonthPeriod;
  onChange: (period: MonthPeriod) => void;
  /** Of the newest record, where some are dated ahead. */
  newest?: Date | undefined;
}

/** Steps through months or weeks, up to the current one, or to that of the newest record. */
export function PeriodSwitcher({ period, onChange, newest }: PeriodSwitcherProps) {
  const unit = period.weekly ? 'hafta' : 'ay';
  const now = new Date();
  const next = nextPeriod(period, newest && newest > now ? newest : now);
  return (
    <div className={styles.row}>
      <Button startIcon={<IconPrevious />} onClick={() => onChange(previousPeriod(period))}>
        Önceki {unit}
      </Button>
      <span className={styles.label} aria-live="polite">
        {period.label}
      </span>
      <Button endIcon={<IconNext />} disabled={!next} onClick={() => next && onChange(next)}>
        Sonraki {unit}
      </Button>
    </div>
  );
}
