import { EMPTY } from 'rxjs';
import { useAppState } from '#/account/appState';
import { watchDevice } from '#/data/customerQueries';
import { useLive } from '#/data/useLive';
import { useWatch } from '#/data/useWatch';
import type { CustomerDeviceRecord } from '#/model/device';

/**
 * Null when there is none, undefined while it loads. A slow phone has the list of all devices many seconds after the
 * start: until then this one is asked for alone.
 */
export function useDevice(id: string | null): CustomerDeviceRecord | null | undefined {
  const { repository, devices } = useAppState();
  const all = useLive(devices);
  const isAskedFor = id !== null && all === undefined;
  const { value, error } = useWatch(
    () => (isAskedFor ? watchDevice(repository, id) : EMPTY),
    [repository, id, isAskedFor],
  );
  if (isAskedFor) return error ? null : value;
  return all?.find((one) => one.id === id) ?? null;
}
