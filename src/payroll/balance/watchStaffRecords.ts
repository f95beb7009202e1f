import { combineLatest, map, type Observable, of } from 'rxjs';
import { watchCompletedAppointments } from '#/data/appointmentQueries';
import { watchStaffTransactions, watchTechnicianPayments } from '#/data/payrollQueries';
import type { DataRepository } from '#/data/repository';
import { hasSignInAccount } from '#/model/staffMovement';
import { latestDay, type StaffRecords } from '#/payroll/balance/staffRecords';

/** How many of a member's entries his account lists, and how many of his jobs. */
const mostEntries = 500;
const mostJobs = 300;

/** One member's account. Whoever has no sign-in was never given a job. */
export function watchStaffRecords(repository: DataRepository, uid: string): Observable<StaffRecords> {
  const ofJobs = { technicianUid: uid, limit: mostJobs };
  const hasJobs = hasSignInAccount(uid);
  return combineLatest({
    entries: watchStaffTransactions(repository, { memberId: uid, limit: mostEntries }),
    jobs: hasJobs ? watchCompletedAppointments(repository, ofJobs) : of([]),
    payments: hasJobs ? watchTechnicianPayments(repository, ofJobs) : of([]),
  }).pipe(
    map(({ entries, jobs, payments }) => ({
      entries,
      jobs,
      payments,
      listedSince: latestDay(
        entries.length === mostEntries && entries.at(-1)!.tarih,
        jobs.length === mostJobs && jobs.at(-1)!.zaman,
        payments.length === mostJobs && payments.at(-1)!.tarih,
      ),
    })),
  );
}
