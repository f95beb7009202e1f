import { type ReactNode, useEffect, useMemo } from 'react';
import { BottomNavigationBar } from '#/app/shell/BottomNavigationBar';
import type { NavigationProps } from '#/app/shell/navigationEntry';
import { SideNavigationPanel } from '#/app/shell/SideNavigationPanel';
import { openAsDialogOrPage } from '#/customers/search/openAsDialogOrPage';
import { dismissActionMessage } from '#/kit/dialogs/showSnackMessage';
import { chosenInMenu } from '#/kit/pages/chosenInMenu';
import { HomeAdditionsContext } from '#/kit/pages/homeAdditions';
import { PagesBesidePanel } from '#/kit/pages/PagesBesidePanel';
import type { Page } from '#/kit/pages/page';
import { leavePagesBesidePanel, wayToFirstPage } from '#/kit/pages/pageStack';
import { useSearchShortcut } from '#/kit/searchShortcut';
import { useIsWideLayout } from '#/kit/useIsWideLayout';
import styles from './AppShell.module.css';

interface AppShellProps extends NavigationProps {
  /** The top of the side panel: whose business this is. */
  header: ReactNode;
  search?: Page<object, unknown>;
  /** The bell: beside the search button, on a phone in the header of each page of the menu. */
  searchAccessory?: ReactNode;
  /** Stands on the person's first page. */
  welcome?: ReactNode;
  children: ReactNode;
}

/** The frame of every home: its menu at the side of a desk's screen, or under a phone's. */
export function AppShell(shell: AppShellProps) {
  const { header, search, searchAccessory, welcome, children, ...navigation } = shell;
  const isWide = useIsWideLayout();
  const onSearch = search && (() => openAsDialogOrPage(search, isWide));
  useSearchShortcut(onSearch);
  const additions = useMemo(
    () => ({ headerAccessory: isWide ? undefined : searchAccessory, welcome }),
    [isWide, searchAccessory, welcome],
  );

  function select(key: string) {
    if (key !== navigation.selected) dismissActionMessage();
    void leavePagesBesidePanel(() => {
      navigation.onSelect(key);
      chosenInMenu.set({ key });
    });
  }

  const firstPage = navigation.entries[0]!.key;
  useEffect(() => {
    wayToFirstPage.set(navigation.selected === firstPage ? undefined : () => select(firstPage));
    return () => wayToFirstPage.set(undefined);
  });

  return (
    <div className={styles.shell}>
      {isWide && (
        <SideNavigationPanel
          {...navigation}
          onSelect={select}
          header={header}
          onSearch={onSearch}
          searchAccessory={searchAccessory}
        />
      )}
      <div className={styles.content}>
        <PagesBesidePanel>
          <HomeAdditionsContext value={additions}>{children}</HomeAdditionsContext>
        </PagesBesidePanel>
      </div>
      {!isWide && <BottomNavigationBar {...navigation} onSelect={select} />}
    </div>
  );
}
