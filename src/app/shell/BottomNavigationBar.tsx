import type { NavigationProps } from '#/app/shell/navigationEntry';
import styles from './BottomNavigationBar.module.css';

/** A phone's menu, in reach of the thumb. */
export function BottomNavigationBar({ entries, selected, onSelect }: NavigationProps) {
  const listed = entries.filter((entry) => entry.inBottomBar);
  const marked = listed.find((entry) => entry.key === selected) ?? listed[0];
  return (
    <nav className={styles.bar} aria-label="Menü" data-bottom-bar>
      {listed.map((entry) => {
        const isSelected = entry === marked;
        const Picture = isSelected ? entry.selectedIcon : entry.icon;
        return (
          <button
            key={entry.key}
            type="button"
            className={styles.item}
            aria-current={isSelected ? 'page' : undefined}
            onClick={() => onSelect(entry.key)}
          >
            <span className={styles.icon}>
              <Picture aria-hidden />
              {!!entry.badgeCount && <span className={styles.badge}>{entry.badgeCount}</span>}
            </span>
            <span className={styles.label}>{entry.shortLabel ?? entry.label}</span>
          </button>
        );
      })}
    </nav>
  );
}
