import { signOut } from '#/account/signOut';
import { PageWidthBox } from '#/kit/frames/PageWidthBox';
import { TopBar } from '#/kit/frames/TopBar';
import { ListRow } from '#/kit/views/ListRow';
import IconLogout from '~icons/ic/round-logout';
import styles from './OtherToolsPage.module.css';

/** What a phone's menu has no room for. */
export function OtherToolsPage() {
  return (
    <>
      <TopBar title="Diğer" />
      <PageWidthBox>
        <div className={styles.body}>
          <div className={styles.card}>
            <ListRow
              isEntry
              leading={<IconLogout className={styles.icon} aria-hidden />}
              title="Çıkış yap"
              onTap={() => void signOut()}
            />
          </div>
        </div>
      </PageWidthBox>
    </>
  );
}
