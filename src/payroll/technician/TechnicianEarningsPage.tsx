import Button from '@mui/material/Button';
import { useBusiness, useCurrentUser } from '#/account/appState';
import { useQuery } from '#/account/useQuery';
import { watchCompletedAppointmentsBetween } from '#/data/appointmentQueries';
import { onlyWhole } from '#/data/onlyWhole';
import { watchSalaries } from '#/data/payrollQueries';
import { PageColumn } from '#/kit/frames/PageColumn';
import { PageWidthBox } from '#/kit/frames/PageWidthBox';
import { TopBar } from '#/kit/frames/TopBar';
import { pushScreen } from '#/kit/pages/pageStack';
import { weekContaining } from '#/kit/text/periods';
import { useShownTime } from '#/kit/useShownTime';
import { EmptyState } from '#/kit/views/EmptyState';
import { LoadingView } from '#/kit/views/LoadingView';
import { Note } from '#/kit/views/Note';
import { PeriodSwitcher } from '#/kit/views/PeriodSwitcher';
import { RetryView } from '#/kit/views/RetryView';
import { effectivePayScheme, hasPerJobPay } from '#/model/payProfile';
import { isTeamModeManager } from '#/model/rights';
import { earningJobs, type StaffRecords } from '#/payroll/balance/staffRecords';
import { useStaffBalances } from '#/payroll/balance/useStaffBalances';
import { useStaffPayRecords } from '#/payroll/balance/useStaffPayRecords';
import { TechnicianBalances } from '#/payroll/technician/TechnicianBalances';
import { TechnicianWeekCard } from '#/payroll/technician/TechnicianWeekCard';
import { earningTechnicians, technicianWeeks } from '#/payroll/technician/technicianWeeks';
import { labourPriceListPage } from '#/quotes/pages';
import IconPayments from '~icons/ic/outline-payments';
import IconTune from '~icons/ic/round-tune';

/** Enough to find who has left and to count the jobs for which nobody has written an earning. */
const mostJobs = 500;

const noRecords: StaffRecords = { entries: [], jobs: [], payments: [], listedSince: undefined };

/** "Hak ediş": what the technicians earned in a week, and what the business owes them. */
export function TechnicianEarningsPage() {
  const business = useBusiness();
  const person = useCurrentUser();
  const [week, setWeek] = useShownTime(weekContaining);
  const finished = onlyWhole(useQuery(watchCompletedAppointmentsBetween, week.start, week.end));
  const profiles = useQuery(watchSalaries);
  const records = useStaffPayRecords(mostJobs);
  const profileOf = (uid: string) => profiles.value?.find(({ id }) => id === uid);
  function recordsOf(uid: string): StaffRecords {
    const his = records.recordsOf?.(uid) ?? noRecords;
    const profile = profileOf(uid);
    return { ...his, jobs: earningJobs(his.jobs, !profile || hasPerJobPay(effectivePayScheme(profile))) };
  }

  const technicians = earningTechnicians(business, records.jobs, records.payments);
  const balanceOf = useStaffBalances(
    technicians.map(({ uid }) => uid),
    recordsOf,
  );
  // Until it is known who has a salary, everybody's work would ask for an amount.
  const isPayKnown = profiles.value !== undefined || profiles.error !== undefined;
  const weeks =
    finished.state.value && isPayKnown ? technicianWeeks(business, finished.state.value) : undefined;
  const weekFailed = finished.state.phase === 'hata';

  return (
    <>
      <TopBar
        title="Hak ediş"
        actions={
          isTeamModeManager(person, business) && (
            <Button color="inherit" startIcon={<IconTune />} onClick={() => pushScreen(labourPriceListPage)}>
              Tarife
            </Button>
          )
        }
      />
      <PageWidthBox>
        <PageColumn>
          <PeriodSwitcher period={week} onChange={setWeek} />
          <TechnicianBalances
            technicians={technicians}
            balanceOf={records.recordsOf && balanceOf}
            failed={Boolean(records.error)}
            onRetry={records.retry}
          />
          {weekFailed ? (
            <RetryView
              message="Haftanın işleri okunamadı. İnternet bağlantını kontrol et."
              onRetry={finished.retry}
            />
          ) : (
            !weeks && <LoadingView />
          )}
          {weeks?.length === 0 && (
            <EmptyState icon={IconPayments} message="Bu hafta ustaların biten işi yok." />
          )}
          {weeks?.map((one) => (
            <TechnicianWeekCard
              key={one.technician.uid}
              {...one}
              week={week}
              profile={profileOf(one.technician.uid)}
              balance={records.recordsOf && balanceOf(one.technician.uid)}
            />
          ))}
          <Note>
            Bakiyeye dokununca ustanın carisi açılır; yanlış girileni oradan iptal et. Usta kendi carisini
            telefonda "Cari hesabım"da görür. Maaşlı ustaya iş başı hak ediş yazılmaz. Turuncu: eksiği açık
            iş; ödeyip ödememek senin kararın.
          </Note>
        </PageColumn>
      </PageWidthBox>
    </>
  );
}
