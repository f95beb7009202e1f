import { combineLatest, map, type Observable, of } from 'rxjs';
import { watchCompletedAppointments } from '#/data/appointmentQueries';
import { watchStaffTransactions, watchTechnicianPayments } from '#/data/payrollQueries';
import type { DataRepository } from '#/data/repository';
import { hasSignInAccount } from '#/model/staffMovement';
import { latestDay, listedSince, type StaffRecords } from '#/payroll/balance/staffRecords';

/** How many of a member's entries his account lists, and how many of his jobs. */
const mostEntries = 500;
const mostJobs = 300;
const nothing = { records: [], isComplete: true };

/** One member's account. Whoever has no sign-in was never given a job. */
export function watchStaffRecords(repository: DataRepository, uid: string): Observable<StaffRecords> {
  const ofJobs = { technicianUid: uid, limit: mostJobs };
  const hasJobs = hasSignInAccount(uid);
  return combineLatest({
    entries: watchStaffTransactions(repository, { memberId: uid, limit: mostEntries }),
    jobs: hasJobs ? watchCompletedAppointments(repository, ofJobs) : of(nothing),
    payments: hasJobs ? watchTechnicianPayments(repository, ofJobs) : of(nothing),
  }).pipe(
    map(({ entries, jobs, payments }) => ({
      entries: entries.records,
      jobs: jobs.records,
      payments: payments.records,
      listedSince: latestDay(
        listedSince({ list: entries, most: mostEntries, dayOf: ({ tarih }) => tarih }),
        listedSince({ list: jobs, most: mostJobs, dayOf: ({ zaman }) => zaman }),
        listedSince({ list: payments, most: mostJobs, dayOf: ({ tarih }) => tarih }),
      ),
    })),
  );
}
