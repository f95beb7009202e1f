import { useState } from 'react';
import { useAppState } from '#/account/appState';
import { useTrades } from '#/account/useTrades';
import {
  changesForProfession,
  type DeviceForm,
  deviceEdits,
  deviceFromForm,
  formOfDevice,
  formOfNewDevice,
  hasTwin,
} from '#/customers/device/deviceForm';
import { newId } from '#/data/query';
import { useLive } from '#/data/useLive';
import { useEdits } from '#/kit/controls/useEdits';
import type { CustomerDeviceRecord } from '#/model/device';
import type { ProfessionRecord } from '#/model/profession';

/** What the editor shows and what it would save, while trades and the device itself may still arrive or change. */
export function useDeviceEditor(
  customerId: string,
  opened: CustomerDeviceRecord | undefined,
  meslekId?: string,
) {
  const devices = useLive(useAppState().devices) ?? [];
  const stored = opened && (devices.find((one) => one.id === opened.id) ?? opened);
  const [fresh] = useState(() => ({ id: opened?.id ?? newId(), openedAt: new Date() }));
  const trades = useTrades();
  const professions = professionsFor(stored, trades);
  const own = professions.find((one) => one.id === (stored?.meslekId ?? meslekId));
  const first = own ?? professions[0];
  const { values, isDirty, edit } = useEdits<DeviceForm>(
    stored ? formOfDevice(stored, first) : formOfNewDevice(first, fresh.openedAt),
  );
  const profession = professions.find((one) => one.id === values.meslekId);
  const device = deviceFromForm(values, {
    id: fresh.id,
    customerId,
    profession,
    stored,
    now: fresh.openedAt,
  });
  return {
    stored,
    devices,
    trades,
    professions,
    profession,
    form: values,
    isDirty,
    edit,
    chooseProfession: (chosen: ProfessionRecord | undefined) => edit(changesForProfession(chosen)),
    device,
    /** For a device that is there already. */
    edits: stored && deviceEdits(device, stored, first),
    isDuplicate: hasTwin(device, devices),
  };
}

/** The business's own trades, and the device's where the business has given that one up. */
function professionsFor(
  device: CustomerDeviceRecord | undefined,
  { chosen, professions }: ReturnType<typeof useTrades>,
): ProfessionRecord[] {
  const own = professions.filter((one) => chosen.includes(one.id));
  const former = device && professions.find((one) => one.id === device.meslekId && !chosen.includes(one.id));
  return former ? [...own, former] : own;
}
