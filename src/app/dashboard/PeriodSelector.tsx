import { type DashboardPeriod, dashboardPeriods } from '#/app/dashboard/period';
import styles from './PeriodSelector.module.css';

interface PeriodSelectorProps {
  selected: DashboardPeriod;
  onSelected: (period: DashboardPeriod) => void;
}

/** Stands on the dark header. */
export function PeriodSelector({ selected, onSelected }: PeriodSelectorProps) {
  return (
    <fieldset className={styles.strip} aria-label="Dönem">
      {dashboardPeriods.map(({ key, label }) => (
        <button
          key={key}
          type="button"
          className={styles.segment}
          aria-pressed={key === selected}
          onClick={() => onSelected(key)}
        >
          {label}
        </button>
      ))}
    </fieldset>
  );
}
