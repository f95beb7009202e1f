/*
 * Offers, as a plain list, the entries that the narrow menu leaves out: the backups and signing
 * out. On a wide layout both stand in the menu itself, so this page is listed for phones only.
 */
import { signOut } from '#/account/signOut';
import { PageColumn } from '#/kit/frames/PageColumn';
import { PageWidthBox } from '#/kit/frames/PageWidthBox';
import { RowsCard } from '#/kit/frames/RowsCard';
import { TopBar } from '#/kit/frames/TopBar';
import { pushScreen } from '#/kit/pages/pageStack';
import { ListRow, rowArrow } from '#/kit/views/ListRow';
import { backupsPage } from '#/settings/pages';
import IconBackup from '~icons/ic/outline-backup';
import IconLogout from '~icons/ic/round-logout';
import styles from './OtherToolsPage.module.css';

/** What a phone's menu has no room for. */
export function OtherToolsPage() {
  // Backups open as a screen on top of this one, so going back returns here. Signing out starts
  // without being waited for, which the void makes explicit; that row has no arrow because it
  // leads to no further page.
  return (
    <>
      <TopBar title="Diğer" />
      <PageWidthBox>
        <PageColumn>
          <RowsCard>
            <ListRow
              isEntry
              leading={<IconBackup className={styles.icon} aria-hidden />}
              title="Yedekler"
              detail="Hesap yedekleri ve geri yükleme"
              trailing={rowArrow}
              onTap={() => pushScreen(backupsPage)}
            />
            <ListRow
              isEntry
              leading={<IconLogout className={styles.icon} aria-hidden />}
              title="Çıkış yap"
              onTap={() => void signOut()}
            />
          </RowsCard>
        </PageColumn>
      </PageWidthBox>
    </>
  );
}
