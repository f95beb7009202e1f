import { useMemo } from 'react';
import { useQuery } from '#/account/useQuery';
import { watchCompletedAppointments } from '#/data/appointmentQueries';
import { watchStaffTransactions, watchTechnicianPayments } from '#/data/payrollQueries';
import type { AppointmentRecord } from '#/model/appointment';
import type { TechnicianPaymentRecord } from '#/model/olderPayments';
import { latestDay, listedSince, type StaffRecords } from '#/payroll/balance/staffRecords';

/**
 * Enough for a young business. For an older one the server adds up, and the lists only tell that something has
 * changed: thousands of jobs would take long to arrive.
 */
const mostEntries = 500;
const nothing = { records: [] };

interface StaffPayRecords {
  /** Undefined until there is something to show. */
  recordsOf: ((uid: string) => StaffRecords) | undefined;
  /** Of everybody, newest first. */
  jobs: readonly AppointmentRecord[];
  payments: readonly TechnicianPaymentRecord[];
  error: unknown;
  retry: () => void;
}

/** What everybody's balance is made of, read once for the whole list. */
export function useStaffPayRecords(mostJobs = 100): StaffPayRecords {
  const entries = useQuery(watchStaffTransactions, { limit: mostEntries });
  const jobs = useQuery(watchCompletedAppointments, { limit: mostJobs });
  const payments = useQuery(watchTechnicianPayments, { limit: mostJobs });
  const isRead = (jobs.value || jobs.error) && (payments.value || payments.error);

  const recordsOf = useMemo(() => {
    if (!entries.value || !isRead) return undefined;
    const since = latestDay(
      listedSince({ list: entries.value, most: mostEntries, dayOf: ({ tarih }) => tarih }),
      listedSince({ list: jobs.value, most: mostJobs, dayOf: ({ zaman }) => zaman }),
      listedSince({ list: payments.value, most: mostJobs, dayOf: ({ tarih }) => tarih }),
    );
    const { records: allEntries } = entries.value;
    const { records: allJobs } = jobs.value ?? nothing;
    const { records: allPayments } = payments.value ?? nothing;
    return (uid: string): StaffRecords => ({
      entries: allEntries.filter(({ kisiUid }) => kisiUid === uid),
      jobs: allJobs.filter(({ atananUid }) => atananUid === uid),
      payments: allPayments.filter(({ ustaUid }) => ustaUid === uid),
      listedSince: since,
    });
  }, [entries.value, jobs.value, payments.value, isRead, mostJobs]);

  function retry() {
    entries.retry();
    jobs.retry();
    payments.retry();
  }
  return {
    recordsOf,
    jobs: jobs.value?.records ?? [],
    payments: payments.value?.records ?? [],
    error: entries.error,
    retry,
  };
}
