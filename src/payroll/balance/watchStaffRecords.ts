import { combineLatest, map, type Observable, of } from 'rxjs';
import { watchCompletedAppointments } from '#/data/appointmentQueries';
import { watchStaffTransactions, watchTechnicianPayments } from '#/data/payrollQueries';
import type { DataRepository } from '#/data/repository';
import { hasSignInAccount } from '#/model/staffMovement';
import { latestDay, listedSince, type StaffRecords } from '#/payroll/balance/staffRecords';

/** How many of a member's entries his account lists at first, and how many of his jobs. */
const mostEntries = 500;
const mostJobs = 300;
const nothing = { records: [], isComplete: true };

/** One member's account: the newest of it, or all since a day. Whoever has no sign-in was never given a job. */
export function watchStaffRecords(
  repository: DataRepository,
  uid: string,
  since?: Date,
): Observable<StaffRecords> {
  const upTo = (most: number) => ({ since, limit: since ? undefined : most });
  const ofEntries = upTo(mostEntries);
  const ofJobs = upTo(mostJobs);
  const hasJobs = hasSignInAccount(uid);
  return combineLatest({
    entries: watchStaffTransactions(repository, { memberId: uid, ...ofEntries }),
    jobs: hasJobs ? watchCompletedAppointments(repository, { technicianUid: uid, ...ofJobs }) : of(nothing),
    payments: hasJobs ? watchTechnicianPayments(repository, { technicianUid: uid, ...ofJobs }) : of(nothing),
  }).pipe(
    map(({ entries, jobs, payments }) => ({
      entries: entries.records,
      jobs: jobs.records,
      payments: payments.records,
      listedSince: latestDay(
        since,
        listedSince({ list: entries, most: ofEntries.limit, dayOf: ({ tarih }) => tarih }),
        listedSince({ list: jobs, most: ofJobs.limit, dayOf: ({ zaman }) => zaman }),
        listedSince({ list: payments, most: ofJobs.limit, dayOf: ({ tarih }) => tarih }),
      ),
    })),
  );
}
