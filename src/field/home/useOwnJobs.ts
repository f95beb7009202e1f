import { useEffect, useState } from 'react';
import { useAppState } from '#/account/appState';
import { useLive } from '#/data/useLive';
import { type LoadState, loadStateOf } from '#/kit/loadState';
import type { AppointmentRecord } from '#/model/appointment';

/**
 * The technician's jobs. Nothing found on a phone that the server hasn't answered yet doesn't mean "no jobs"; after a
 * while he should know that it doesn't answer.
 */
export function useOwnJobs(): LoadState<readonly AppointmentRecord[]> {
  const { ownJobs, readErrorBanner } = useAppState();
  const list = useLive(ownJobs);
  const hasFailed = useLive(readErrorBanner) !== undefined;
  const isHere = list && (list.confirmed || list.records.length > 0);
  const [takesLong, setTakesLong] = useState(false);
  useEffect(() => {
    const timer = setTimeout(() => setTakesLong(true), 10_000);
    return () => clearTimeout(timer);
  }, []);
  return loadStateOf(isHere ? list.records : undefined, hasFailed || takesLong);
}
