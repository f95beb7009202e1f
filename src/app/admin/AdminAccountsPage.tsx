/*
 * Lists the accounts with their totals, a search field and a button that opens the new account
 * screen. The page component holds the live watch and chooses between error, list and loading; the
 * list component receives the loaded array and keeps the search text. Totals and visible rows are
 * derived from that array on each render, so neither has to be kept in step by hand. A tap on a
 * row passes just the uid, and the detail page watches the record by itself.
 */
import { memo, useState } from 'react';
import { accountKindLabel, accountMatchesSearch, accountName } from '#/account/admin/accountTexts';
import { AccountsRefused } from '#/app/admin/AccountsRefused';
import { accountPage, newAccountPage } from '#/app/admin/pages';
import { watchAllAccounts } from '#/data/adminQueries';
import { watchProfessions } from '#/data/businessQueries';
import { useWatch } from '#/data/useWatch';
import { SearchField } from '#/kit/controls/SearchField';
import { FloatingAction } from '#/kit/frames/FloatingAction';
import { PageColumn } from '#/kit/frames/PageColumn';
import { PageWidthBox } from '#/kit/frames/PageWidthBox';
import { TopBar } from '#/kit/frames/TopBar';
import { pushScreen } from '#/kit/pages/pageStack';
import { joinNonBlankWithDot } from '#/kit/text/phrases';
import { EmptyState } from '#/kit/views/EmptyState';
import { ListRow } from '#/kit/views/ListRow';
import { LoadingView } from '#/kit/views/LoadingView';
import { LongList } from '#/kit/views/LongList';
import { StatTileRow } from '#/kit/views/StatTileRow';
import { StatusNote } from '#/kit/views/StatusNote';
import type { UserRecord } from '#/model/user';
import IconPeople from '~icons/ic/outline-people';
import IconPersonAdd from '~icons/ic/outline-person-add-alt';
import styles from './AdminAccountsPage.module.css';

/** Everybody who uses the system on his own account: businesses and sales representatives. */
export function AdminAccountsPage() {
  // The error is looked at before the value, so a failed watch replaces the list even if accounts
  // had arrived earlier. An empty array is truthy and therefore reaches the list, not the loading
  // view.
  const { value: accounts, error, retry } = useWatch(watchAllAccounts, []);
  return (
    <>
      <TopBar title="Kullanıcılar" />
      <PageWidthBox maxWidth={900}>
        {error ? (
          <AccountsRefused onRetry={retry} />
        ) : accounts ? (
          <Accounts accounts={accounts} />
        ) : (
          <LoadingView />
        )}
      </PageWidthBox>
      <FloatingAction
        icon={IconPersonAdd}
        label="Yeni kullanıcı"
        onPressed={() => pushScreen(newAccountPage)}
      />
    </>
  );
}

/**
 * Mounted once the accounts are there. If the error view takes its place, this component is
 * unmounted and the typed search is lost.
 */
function Accounts({ accounts }: { accounts: readonly UserRecord[] }) {
  const [typed, setTyped] = useState('');
  // The professions are read apart from the accounts. Until they arrive the list is empty, and the
  // rows show the raw profession ids instead of waiting for the names.
  const professions = useWatch(watchProfessions, []).value ?? [];
  // Turns the professions into a lookup from id to ad, so each row finds its names without
  // searching the whole list. An id that isn't in it is shown as it is.
  const professionNames = new Map(professions.map(({ id, ad }) => [id, ad]));
  // Filters the full list anew from what is typed; the watched array itself is left untouched.
  const shown = accounts.filter((account) => accountMatchesSearch(account, typed));
  // Counts over all accounts, not over the search result, so the tiles stay the same while someone
  // types. With 12 accounts of which 3 have durdu set, they read 12, 9 and 3.
  const open = accounts.filter(({ durdu }) => !durdu).length;
  return (
    <PageColumn>
      <StatTileRow
        tiles={[
          { value: String(accounts.length), label: 'Toplam hesap' },
          { value: String(open), label: 'Etkin' },
          { value: String(accounts.length - open), label: 'Kapalı' },
        ]}
      />
      <SearchField
        label="Kullanıcı ara"
        placeholder="Firma, kullanıcı adı ya da telefon"
        value={typed}
        onChanged={setTyped}
      />
      {shown.length === 0 ? (
        <EmptyState icon={IconPeople} message={'Kullanıcı yok. "Yeni kullanıcı" ile ilk ustayı aç.'} />
      ) : (
        <LongList items={shown} rowHeight={66} gap={8}>
          {(account) => (
            <AccountRow
              account={account}
              professions={account.meslekler.map((id) => professionNames.get(id) ?? id).join(', ')}
            />
          )}
        </LongList>
      )}
    </PageColumn>
  );
}

/**
 * Memoised because each keystroke in the search renders the list again. The professions come in as
 * one joined string for this reason: equal strings compare as equal, whereas a new array each time
 * would render every row again.
 */
const AccountRow = memo(({ account, professions }: { account: UserRecord; professions: string }) => (
  <div className={styles.card}>
    <ListRow
      title={accountName(account)}
      detail={joinNonBlankWithDot([account.kullaniciAdi, accountKindLabel(account), professions])}
      trailing={account.durdu && <StatusNote tone="sonuk">Durduruldu</StatusNote>}
      onTap={() => pushScreen(accountPage, { uid: account.id })}
    />
  </div>
));
