import { useMemo } from 'react';
import { useAppState } from '#/account/appState';
import { type DueRecords, dueRecords } from '#/app/today/due/dueRecords';
import { useLive } from '#/data/useLive';
import { startOfDay } from '#/kit/text/calendar';
import { useNow } from '#/kit/useNow';

/** Looks through thousands of records: when one of the lists has changed and on a new day, not with each minute. */
export function useDueRecords(): DueRecords {
  const session = useAppState();
  const customers = useLive(session.customers);
  const devices = useLive(session.devices);
  const receivableJobs = useLive(session.receivableJobs);
  const warrantyEndingJobs = useLive(session.warrantyEndingJobs);
  const now = useNow();
  const day = startOfDay(now).getTime();
  return useMemo(
    () => dueRecords({ customers, devices, receivableJobs, warrantyEndingJobs }, now),
    [customers, devices, receivableJobs, warrantyEndingJobs, day],
  );
}
