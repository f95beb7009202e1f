import type { BusinessMenuEntry } from '#/app/businessMenu/businessMenuEntries';
import styles from './BusinessMenuShortcutGrid.module.css';

interface BusinessMenuShortcutGridProps {
  entries: BusinessMenuEntry[];
  onTap: (entry: BusinessMenuEntry) => void;
}

export function BusinessMenuShortcutGrid({ entries, onTap }: BusinessMenuShortcutGridProps) {
  return (
    <div className={styles.place}>
      <div className={styles.grid}>
        {entries.map((entry) => (
          <button key={entry.key} type="button" className={styles.tile} onClick={() => onTap(entry)}>
            <span className={styles.title}>{entry.title}</span>
          </button>
        ))}
      </div>
    </div>
  );
}
