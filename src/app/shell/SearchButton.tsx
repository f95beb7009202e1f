import IconSearch from '~icons/ic/round-search';
import styles from './SearchButton.module.css';

export function SearchButton({ onTap }: { onTap: () => void }) {
  return (
    <button
      type="button"
      className={styles.button}
      aria-label="Ara: müşteri, iş, teklif, cihaz"
      onClick={onTap}
    >
      <IconSearch className={styles.icon} aria-hidden />
      Ara
      <kbd className={styles.keys}>Ctrl K</kbd>
    </button>
  );
}
