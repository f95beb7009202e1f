import { useEffect } from 'react';
import { sayCodeIsMissing } from '#/kit/pages/fetchCodeAnew';
import { PageBody } from '#/kit/pages/PageBody';
import type { Page } from '#/kit/pages/page';
import { openDialog, pushScreen } from '#/kit/pages/pageStack';
import styles from './openAsDialogOrPage.module.css';

type SearchPage = Page<object, unknown>;

/** Over a desk's screen the search is a window; a phone has room for nothing else beside it. */
export const openAsDialogOrPage = (page: SearchPage, isWide: boolean): Promise<unknown> =>
  isWide ? openDialog(SearchDialog, { page }) : pushScreen(page);

const noProps = {};

function SearchDialog({ page, close }: { page: SearchPage; close: () => void }) {
  // Missing code needs a new start, which an open window would hold back.
  useEffect(() => {
    page.load().catch(() => {
      close();
      sayCodeIsMissing();
    });
  }, [page, close]);
  return (
    <div role="dialog" aria-modal aria-label="Ara" className={styles.dialog} tabIndex={-1}>
      <PageBody page={page} props={noProps} />
    </div>
  );
}
