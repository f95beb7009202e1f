import { useMemo } from 'react';
import { EMPTY } from 'rxjs';
import { useAppState } from '#/account/appState';
import { showDevicesOfCustomer } from '#/data/customerBooks';
import { useLive } from '#/data/useLive';
import { useWatch } from '#/data/useWatch';
import { customerDevices } from '#/model/device';

/**
 * For editors. Until the list of all devices is there, his are asked for alone; none before all of them are known, or one
 * of two would pass for his only one.
 */
export function useDevicesOfCustomer(customerId: string) {
  const { repository, devices } = useAppState();
  const all = useLive(devices);
  const isHere = all !== undefined;
  const { value: own } = useWatch(
    () => (isHere ? EMPTY : showDevicesOfCustomer(repository, customerId)),
    [repository, customerId, isHere],
  );
  const known = all ?? (own?.isComplete ? own.records : undefined);
  const his = useMemo(() => customerDevices(known ?? [], customerId), [known, customerId]);
  return { devices: his, devicesAreKnown: known !== undefined };
}
