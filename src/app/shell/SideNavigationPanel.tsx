import { Fragment, type ReactNode } from 'react';
import type { NavigationEntry, NavigationProps } from '#/app/shell/navigationEntry';
import { ProductSeal } from '#/app/shell/ProductSeal';
import { SearchButton } from '#/app/shell/SearchButton';
import { useHasMoreBelow } from '#/app/shell/useHasMoreBelow';
import styles from './SideNavigationPanel.module.css';

interface SideNavigationPanelProps extends NavigationProps {
  header: ReactNode;
  onSearch?: () => void;
  searchAccessory?: ReactNode;
}

/** A desk's menu: the business, the search, every entry under its heading, the settings at the foot. */
export function SideNavigationPanel(panel: SideNavigationPanelProps) {
  const { entries, selected, onSelect, header, onSearch, searchAccessory } = panel;
  const main = entries.filter((entry) => !entry.atFoot);
  const foot = entries.filter((entry) => entry.atFoot);
  const [list, hasMoreBelow] = useHasMoreBelow();
  const row = (entry: NavigationEntry) => (
    <NavigationRow entry={entry} isSelected={entry.key === selected} onTap={() => onSelect(entry.key)} />
  );

  return (
    <nav className={styles.panel} aria-label="Menü">
      <div className={styles.header}>
        {header}
        {!onSearch && searchAccessory}
      </div>
      {onSearch && (
        <div className={styles.search}>
          <SearchButton onTap={onSearch} />
          {searchAccessory}
        </div>
      )}
      <div className={styles.main} data-more={hasMoreBelow || undefined}>
        <div ref={list} className={styles.list}>
          {main.map((entry, place) => (
            <Fragment key={entry.key}>
              {entry.section && entry.section !== main[place - 1]?.section && (
                <h2 className={styles.section}>{entry.section}</h2>
              )}
              {row(entry)}
            </Fragment>
          ))}
        </div>
      </div>
      {foot.length > 0 && (
        <div className={styles.foot}>
          {foot.map((entry) => (
            <Fragment key={entry.key}>{row(entry)}</Fragment>
          ))}
        </div>
      )}
      <div className={styles.seal}>
        <ProductSeal />
      </div>
    </nav>
  );
}

interface NavigationRowProps {
  entry: NavigationEntry;
  isSelected: boolean;
  onTap: () => void;
}

function NavigationRow({ entry, isSelected, onTap }: NavigationRowProps) {
  const Picture = isSelected ? entry.selectedIcon : entry.icon;
  return (
    <button
      type="button"
      className={styles.row}
      aria-current={isSelected ? 'page' : undefined}
      onClick={onTap}
    >
      <Picture className={styles.icon} aria-hidden />
      <span className={styles.label}>{entry.label}</span>
      {!!entry.badgeCount && <span className={styles.badge}>{entry.badgeCount}</span>}
    </button>
  );
}
