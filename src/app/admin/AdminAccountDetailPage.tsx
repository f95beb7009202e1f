/*
 * Shows a single account, followed live by its uid, with the actions an administrator can take on
 * it. The page waits for the record, then hands the same UserRecord down to its cards, so a change
 * delivered by the watch reaches them all in one render. Contact details come first, then the logo
 * line, then team and professions unless the account is a sales representative, and last the
 * actions on the account itself. Editing, messaging, password reset and deletion are left to
 * imported helpers; backups and record deletion open as further screens.
 */
import Button from '@mui/material/Button';
import { AccountTeamCard } from '#/account/admin/AccountTeamCard';
import { accountName, accountPhoneLine } from '#/account/admin/accountTexts';
import { confirmAccountDeletion } from '#/account/admin/DeleteAccountDialog';
import { messageAccountHolder } from '#/account/admin/messageAccountHolder';
import { resetAccountPassword } from '#/account/team/ResetPasswordDialog';
import { AccountLogoLine } from '#/app/admin/AccountLogoLine';
import { AccountProfessionsCard } from '#/app/admin/AccountProfessionsCard';
import { editAccountInfo } from '#/app/admin/editAccountInfo';
import { watchAccount } from '#/data/adminQueries';
import { useWatch } from '#/data/useWatch';
import { BarAction } from '#/kit/controls/BarAction';
import { Card } from '#/kit/frames/Card';
import { PageColumn } from '#/kit/frames/PageColumn';
import { PageWidthBox } from '#/kit/frames/PageWidthBox';
import { TopBar } from '#/kit/frames/TopBar';
import { callPhone } from '#/kit/outside/outside';
import { pushScreen } from '#/kit/pages/pageStack';
import { usePage } from '#/kit/pages/usePage';
import { EmptyState } from '#/kit/views/EmptyState';
import { LoadingView } from '#/kit/views/LoadingView';
import { StatusNote } from '#/kit/views/StatusNote';
import { isEmployeeUser, isSalesRepresentative, type UserRecord } from '#/model/user';
import { recordDeletionPage } from '#/reports/pages';
import { backupRestorePage } from '#/settings/pages';
import IconBackup from '~icons/ic/outline-backup';
import IconCall from '~icons/ic/outline-call';
import IconChat from '~icons/ic/outline-chat';
import IconDeleteForever from '~icons/ic/outline-delete-forever';
import IconDeleteSweep from '~icons/ic/outline-delete-sweep';
import IconEdit from '~icons/ic/outline-edit';
import IconLockReset from '~icons/ic/outline-lock-reset';
import IconPersonOff from '~icons/ic/outline-person-off';
import styles from './AdminAccountDetailPage.module.css';

/** One business or representative, as those who run Ortafel look after it. */
export function AdminAccountDetailPage({ uid }: { uid: string }) {
  // The uid is the watch's dependency: if the page is given another uid, the watch has to move to
  // that account.
  const { value: account, error } = useWatch(() => watchAccount(uid), [uid]);
  // Two cases end up here. An undefined value without an error means the answer is still on its
  // way, so the loading view stays. A null value, or an error before any value has come, shows the
  // "not found" message instead, so a refused read doesn't load forever.
  if (!account) {
    return (
      <>
        <TopBar title="" />
        {account === undefined && !error ? (
          <LoadingView />
        ) : (
          <EmptyState icon={IconPersonOff} message="Kullanıcı bulunamadı." />
        )}
      </>
    );
  }
  // From here on account is a loaded record, so the parts below take it as a plain prop and need
  // no loading state of their own.
  return (
    <>
      <TopBar
        title={accountName(account)}
        actions={
          <BarAction label="Bilgileri düzenle" icon={IconEdit} onClick={() => editAccountInfo(account)} />
        }
      />
      <PageWidthBox>
        <PageColumn gap={14}>
          <Contact account={account} />
          <AccountLogoLine account={account} />
          {!isSalesRepresentative(account) && (
            <>
              <AccountTeamCard business={account} />
              <AccountProfessionsCard account={account} />
            </>
          )}
          <AccountCard account={account} />
        </PageColumn>
      </PageWidthBox>
    </>
  );
}

/**
 * Shows the user name, phone and, when durdu is set, a stopped note. The two texts share one
 * paragraph, parted by a newline character, so the line break on screen depends on the stylesheet
 * keeping white space.
 */
function Contact({ account }: { account: UserRecord }) {
  // A number made of blanks counts as none: "  " trims to "" and disables both the call and the
  // WhatsApp button. The call itself gets the untrimmed firmaTel.
  const hasPhone = account.firmaTel.trim() !== '';
  return (
    <>
      <div className={styles.header}>
        <p className={styles.identity}>
          {`Kullanıcı adı: ${account.kullaniciAdi}\nTelefon: ${accountPhoneLine(account)}`}
        </p>
        {account.durdu && <StatusNote tone="sonuk">Durduruldu</StatusNote>}
      </div>
      <div className={styles.buttons}>
        <Button
          variant="outlined"
          startIcon={<IconCall />}
          disabled={!hasPhone}
          onClick={() => callPhone(account.firmaTel)}
        >
          Ara
        </Button>
        <Button
          variant="outlined"
          startIcon={<IconChat />}
          disabled={!hasPhone}
          onClick={() => messageAccountHolder(account)}
        >
          WhatsApp
        </Button>
      </div>
    </>
  );
}

/**
 * Holds the password, backup and deletion actions. The record deletion button is left out when
 * isEmployeeUser accepts the account; the other three are shown for whichever account the page
 * displays.
 */
function AccountCard({ account }: { account: UserRecord }) {
  // Closes the whole detail page, not a dialog; it is needed after a deletion.
  const { close } = usePage();
  // Passed on to the backup and record deletion screens along with the id, so they can name the
  // account without reading it first.
  const title = accountName(account);

  // Gives the dialog the number of entries in ekip, so an account with three members there passes
  // 3. The page closes when the dialog answers with a truthy value; on a cancel it stays open as
  // it was, since a deleted account leaves nothing to show here.
  async function askToDelete() {
    if (await confirmAccountDeletion(account, Object.keys(account.ekip).length)) close();
  }

  return (
    <Card title="Hesap">
      <p className={styles.hint}>
        Şifresini unutursa yeni şifre belirle. Her gece yedeklenir; Yedekler'den indirilir ya da geri
        getirilir. Hesabı silmek bütün kayıtlarını da siler; silmeden önce yedeği alınır.
      </p>
      <div className={styles.buttons}>
        <Button
          variant="outlined"
          startIcon={<IconLockReset />}
          onClick={() => resetAccountPassword(account)}
        >
          Şifre sıfırla
        </Button>
        <Button
          variant="outlined"
          startIcon={<IconBackup />}
          onClick={() =>
            pushScreen(backupRestorePage, { uid: account.id, title, userName: account.kullaniciAdi })
          }
        >
          Yedekler
        </Button>
        {!isEmployeeUser(account) && (
          <Button
            variant="outlined"
            startIcon={<IconDeleteSweep />}
            onClick={() => pushScreen(recordDeletionPage, { uid: account.id, title })}
          >
            Belge sil
          </Button>
        )}
        <Button color="error" startIcon={<IconDeleteForever />} onClick={askToDelete}>
          Hesabı sil
        </Button>
      </div>
    </Card>
  );
}
