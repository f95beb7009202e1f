import { useState } from 'react';
import { watchBackupDirectory } from '#/data/adminQueries';
import { describeServerError } from '#/data/errorTexts';
import { useWatch } from '#/data/useWatch';
import { SearchField } from '#/kit/controls/SearchField';
import { PageColumn } from '#/kit/frames/PageColumn';
import { PageWidthBox } from '#/kit/frames/PageWidthBox';
import { RowList } from '#/kit/frames/RowList';
import { SectionHeading } from '#/kit/frames/SectionHeading';
import { TopBar } from '#/kit/frames/TopBar';
import { pushScreen } from '#/kit/pages/pageStack';
import { EmptyState } from '#/kit/views/EmptyState';
import { IconBadge } from '#/kit/views/IconBadge';
import { ListRow, rowArrow } from '#/kit/views/ListRow';
import { LoadingView } from '#/kit/views/LoadingView';
import { RetryView } from '#/kit/views/RetryView';
import { StatusNote } from '#/kit/views/StatusNote';
import type { BackupAccountEntry } from '#/model/backupStatus';
import {
  accountDisplayName,
  backupAccountDetail,
  findBackupAccounts,
} from '#/settings/backups/backupAccounts';
import { CostMigrationPanel } from '#/settings/backups/CostMigrationPanel';
import { NightlyBackupCard } from '#/settings/backups/NightlyBackupCard';
import { backupRestorePage } from '#/settings/pages';
import IconBackup from '~icons/ic/outline-backup';
import IconError from '~icons/ic/outline-error-outline';
import IconPerson from '~icons/ic/outline-person';
import IconPersonOff from '~icons/ic/outline-person-off';

/** "Yedekler": how the last night went, and all accounts that have backups, also deleted ones. */
export function BackupsPage() {
  const [typed, setTyped] = useState('');
  const { value: accounts, error, retry } = useWatch(watchBackupDirectory, []);
  return (
    <>
      <TopBar title="Yedekler" />
      <PageWidthBox maxWidth={760}>
        <PageColumn>
          <NightlyBackupCard />
          <CostMigrationPanel />
          <SearchField
            label="Hesap ara"
            placeholder="Hesap ara (ad ya da kullanıcı adı)"
            value={typed}
            onChanged={setTyped}
          />
          {error ? (
            <RetryView
              icon={IconError}
              title="Yedek listesi açılamadı"
              message={describeServerError(error)}
              onRetry={retry}
            />
          ) : accounts ? (
            <FoundAccounts accounts={accounts} typed={typed} />
          ) : (
            <LoadingView />
          )}
        </PageColumn>
      </PageWidthBox>
    </>
  );
}

function FoundAccounts({ accounts, typed }: { accounts: readonly BackupAccountEntry[]; typed: string }) {
  const { deleted, present } = findBackupAccounts(accounts, typed);
  if (deleted.length + present.length === 0) {
    return (
      <EmptyState
        icon={IconBackup}
        message={
          typed ? 'Bu aramayla hesap yok.' : "Henüz hesap yedeği yok. İlk gece yedeği 03:00'te alınır."
        }
      />
    );
  }
  return (
    <>
      <AccountGroup title="Silinen hesaplar" accounts={deleted} />
      <AccountGroup title="Hesaplar" accounts={present} />
    </>
  );
}

function AccountGroup({ title, accounts }: { title: string; accounts: readonly BackupAccountEntry[] }) {
  if (accounts.length === 0) return null;
  return (
    <section>
      <SectionHeading title={title} />
      <RowList>
        {accounts.map((account) => (
          <li key={account.id}>
            <AccountRow account={account} />
          </li>
        ))}
      </RowList>
    </section>
  );
}

function AccountRow({ account }: { account: BackupAccountEntry }) {
  const { id, kullaniciAdi, silindi } = account;
  const title = accountDisplayName(account);
  return (
    <ListRow
      leading={<IconBadge icon={silindi ? IconPersonOff : IconPerson} />}
      title={title}
      detail={backupAccountDetail(account)}
      trailing={silindi ? <StatusNote tone="uyari">Silindi</StatusNote> : rowArrow}
      onTap={() =>
        pushScreen(backupRestorePage, { uid: id, title, userName: kullaniciAdi, isDeleted: silindi })
      }
    />
  );
}
