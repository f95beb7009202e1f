/*
 * Lists the people whom the business pays, with the month-end actions above them and those who
 * have left folded away below. The pay profiles and the records behind the balances come from two
 * separate sources, and the list appears once both are there. Each row gets its own person's
 * profile and records. The title and the button for adding a person stay in place while the
 * content loads or has failed.
 */
import Button from '@mui/material/Button';
import { useAppState, useBusiness } from '#/account/appState';
import { useQuery } from '#/account/useQuery';
import { watchSalaries } from '#/data/payrollQueries';
import { newId } from '#/data/query';
import { FloatingAction } from '#/kit/frames/FloatingAction';
import { PageColumn } from '#/kit/frames/PageColumn';
import { PageWidthBox } from '#/kit/frames/PageWidthBox';
import { TopBar } from '#/kit/frames/TopBar';
import { useNow } from '#/kit/useNow';
import { EmptyState } from '#/kit/views/EmptyState';
import { FoldOut } from '#/kit/views/FoldOut';
import { LoadingView } from '#/kit/views/LoadingView';
import { Note } from '#/kit/views/Note';
import type { StaffPayProfile } from '#/model/payProfile';
import { editPayArrangement } from '#/payroll/arrangement/editPayArrangement';
import { useStaffPayRecords } from '#/payroll/balance/useStaffPayRecords';
import { MonthEndActions } from '#/payroll/list/MonthEndActions';
import { staffPayListEntries } from '#/payroll/list/payList';
import { StaffPayRow } from '#/payroll/list/StaffPayRow';
import IconBadge from '~icons/ic/outline-badge';
import IconLock from '~icons/ic/outline-lock';
import IconPersonAdd from '~icons/ic/outline-person-add';
import IconRefresh from '~icons/ic/round-refresh';
import styles from './StaffPayListPage.module.css';

/** "Personel": everybody whom the business pays. */
export function StaffPayListPage() {
  const { repository } = useAppState();
  const profiles = useQuery(watchSalaries);
  const { recordsOf, error, retry } = useStaffPayRecords();
  const business = useBusiness();
  const now = useNow();

  // The prefix marks a person without a sign-in: his id stands for no user account, and the list
  // later says so under his name. The form asks for the name, as there is no team entry to take it
  // from.
  const addPersonWithoutAccount = () =>
    editPayArrangement(repository, { id: `k_${newId()}`, name: '', asksName: true, cameOn: new Date() });

  // A function of its own, so that the error and loading cases can return early without taking the
  // top bar and the add button with them.
  function content() {
    // Checked before the loading state: a source that failed may have no value, and the page would
    // otherwise show the loading view instead of the way to try again.
    if (profiles.error || error)
      return (
        <EmptyState
          icon={IconLock}
          message="Personel listesi açılamadı. Patron ve muhasebe görür; internet bağlantını da kontrol et."
          action={
            <Button
              variant="contained"
              startIcon={<IconRefresh />}
              onClick={() => {
                // Either source may be the one that failed, so both are asked again.
                profiles.retry();
                retry();
              }}
            >
              Yeniden dene
            </Button>
          }
        />
      );
    if (!profiles.value || !recordsOf) return <LoadingView />;

    // Team members without a stored profile are in this list too, with an empty one, so a new
    // member can be given his arrangement from here.
    const everybody = staffPayListEntries(business, profiles.value, now);
    const rowOf = (profile: StaffPayProfile) => (
      <StaffPayRow key={profile.id} profile={profile} records={recordsOf(profile.id)} />
    );
    // The list already has the active people first and both groups in order of name, so filtering
    // is enough and nothing is sorted again.
    const gone = everybody.filter(({ aktif }) => !aktif);
    return (
      <PageColumn gap={10}>
        <Note>
          Ay sonunda maaş ve satış primi çalışanların carisine yazılır; ödeme ve avans kişinin carisinden
          yapılır, kasaya "Personel" gideri düşer.{business.isletme && ' Çalışan kendi carisini görür.'}
        </Note>
        <MonthEndActions now={now} />
        {everybody.length === 0 && (
          <EmptyState icon={IconBadge} message={'Ekipte çalışan yok. "Kişi ekle" ile ekle.'} />
        )}
        {everybody.filter(({ aktif }) => aktif).map(rowOf)}
        {gone.length > 0 && (
          <FoldOut className={styles.gone} title={`Ayrılanlar (${gone.length})`}>
            {gone.map(rowOf)}
          </FoldOut>
        )}
      </PageColumn>
    );
  }

  return (
    <>
      <TopBar title="Personel" />
      <PageWidthBox>{content()}</PageWidthBox>
      <FloatingAction icon={IconPersonAdd} label="Kişi ekle" onPressed={addPersonWithoutAccount} />
    </>
  );
}
