/*
 * Puts the administrator's deletion tools for one account on a single page: a warning, a way to
 * the customers whose cards were deleted, the search that deletes, and the log of what was
 * deleted. The uid goes unchanged to all three, so they concern the same account, while the title
 * is for display and travels along to the customers' page.
 */
import Button from '@mui/material/Button';
import { PageColumn } from '#/kit/frames/PageColumn';
import { PageWidthBox } from '#/kit/frames/PageWidthBox';
import { TopBar } from '#/kit/frames/TopBar';
import { pushScreen } from '#/kit/pages/pageStack';
import { Note } from '#/kit/views/Note';
import { DeletionLog } from '#/reports/audit/DeletionLog';
import { RecordDeletionSearch } from '#/reports/audit/RecordDeletionSearch';
import { removedCustomersPage } from '#/reports/pages';
import IconPersonOff from '~icons/ic/outline-person-off';
import styles from './RecordDeletionPage.module.css';

/** "Belge sil": an administrator takes back what somebody opened by mistake in this account. */
export function RecordDeletionPage({ uid, title }: { uid: string; title: string }) {
  // Search and log sit side by side without a link between them: both get the uid and nothing
  // else, so a deletion in one isn't handed to the other here.
  return (
    <>
      <TopBar title={`Belge sil · ${title}`} />
      <PageWidthBox>
        <PageColumn gap={10}>
          <Note>
            Yalnız yanlışlıkla açılan kaydı kalıcı siler. Silinenin kopyası, sebebi ve silen aşağıdaki
            kayıtlarda kalır; fotoğraflar depoda kalır. Resmî belge silinmez: işletme sahibi onu iptal eder,
            10 yıl saklanır.
          </Note>
          <Button
            className={styles.link}
            startIcon={<IconPersonOff />}
            onClick={() => pushScreen(removedCustomersPage, { account: { uid, title } })}
          >
            Kartı silinen müşteriler
          </Button>
          <RecordDeletionSearch uid={uid} />
          <DeletionLog uid={uid} />
        </PageColumn>
      </PageWidthBox>
    </>
  );
}
