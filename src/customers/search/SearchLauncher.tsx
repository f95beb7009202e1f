import { searchPage } from '#/customers/pages';
import { openAsDialogOrPage } from '#/customers/search/openAsDialogOrPage';
import { useIsWideLayout } from '#/kit/useIsWideLayout';
import IconSearch from '~icons/ic/round-search';
import styles from './SearchLauncher.module.css';

/** Looks like a search field and opens the search: on homes, where a phone has no side panel with one. */
export function SearchLauncher({ hint }: { hint: string }) {
  const isWide = useIsWideLayout();
  return (
    <button type="button" className={styles.launcher} onClick={() => openAsDialogOrPage(searchPage, isWide)}>
      <IconSearch className={styles.icon} aria-hidden />
      {hint}
    </button>
  );
}
