/*
 * Loads the records and the pay of one member and shows his account once both are settled. Until
 * then there is a bar with a loading view, or a retry view when the records can't be read. The pay
 * decides whether he is paid by the job, which in turn decides which jobs count.
 */
import { useMemo } from 'react';
import { useBusiness, useCurrentUser } from '#/account/appState';
import { useQuery } from '#/account/useQuery';
import { watchSalaryOf } from '#/data/payrollQueries';
import { TopBar } from '#/kit/frames/TopBar';
import { LoadingView } from '#/kit/views/LoadingView';
import { RetryView } from '#/kit/views/RetryView';
import { earningJobs } from '#/payroll/balance/staffRecords';
import { watchStaffRecords } from '#/payroll/balance/watchStaffRecords';
import { accountMember } from '#/payroll/ledger/accountMember';
import { StaffAccount } from '#/payroll/ledger/StaffAccount';

/** One member's current account. He sees his own, those who pay him also write on it. */
export function StaffAccountPage({ uid }: { uid: string }) {
  const person = useCurrentUser();
  const business = useBusiness();
  const { value, error, retry } = useQuery(watchStaffRecords, uid);
  const pay = useQuery(watchSalaryOf, uid);
  const profile = pay.value ?? undefined;
  // Null is an answer too: no pay was entered. An error also settles it, so the account still
  // opens, only without a profile.
  const isPayKnown = pay.value !== undefined || pay.error !== undefined;
  // The name on the first entry is handed to accountMember along with the profile.
  const enteredName = value?.entries[0]?.kisiAd;
  const member = accountMember({ uid, enteredName, profile, person, business });
  const { isPaidByJob } = member;
  // Memoised because StaffAccount builds its lines from this object and would otherwise rebuild
  // them at every render.
  const records = useMemo(
    () => value && { ...value, jobs: earningJobs(value.jobs, isPaidByJob) },
    [value, isPaidByJob],
  );

  if (records && isPayKnown && !error)
    return <StaffAccount member={member} records={records} profile={profile} />;
  return (
    <>
      <TopBar title={member.isOwn ? 'Cari hesabım' : member.name} />
      {error ? (
        <RetryView
          message="Cari hesap açılamadı. İnternet bağlantını kontrol edip yeniden dene."
          onRetry={retry}
        />
      ) : (
        <LoadingView />
      )}
    </>
  );
}
