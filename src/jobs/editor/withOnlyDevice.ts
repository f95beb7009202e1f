import type { AppointmentForm } from '#/jobs/editor/appointmentForm';
import { splitCommaList } from '#/kit/text/phrases';
import { foldForSearch } from '#/kit/text/turkish';
import type { CustomerDeviceRecord } from '#/model/device';
import {
  findServiceCategory,
  serviceCategoryForDevice,
  type Trades,
  workKindsForDevice,
} from '#/model/serviceCategories/lookups';

/**
 * Maintenance on a visit that names no device leaves the device due, and its owner is reminded again. Who has a single
 * one means that, as long as the words are of its trade.
 */
export function withOnlyDevice(
  form: AppointmentForm,
  [device, ...others]: readonly CustomerDeviceRecord[],
  trades: Trades,
): AppointmentForm {
  const isOpen = form.tur === 'is' && !form.cihazId && !form.deviceWasCleared;
  return isOpen && device && others.length === 0 && isMaintenanceOf(device, form.aciklama, trades)
    ? { ...form, cihazId: device.id }
    : form;
}

/** What is put in is mostly another device. */
const installation = ['montaj', 'kurulum', 'değişim'];

const says = (text: string, word: string) => foldForSearch(text).includes(foldForSearch(word));

function isMaintenanceOf(device: CustomerDeviceRecord, work: string, trades: Trades): boolean {
  if (installation.some((word) => says(work, word))) return false;
  const kinds = workKindsForDevice(trades, device).map(foldForSearch);
  const trade = serviceCategoryForDevice(trades, device);
  const isOfTrade = (part: string) =>
    kinds.includes(foldForSearch(part)) ||
    (trade !== undefined && findServiceCategory({ name: part }, trades) === trade);
  return splitCommaList(work).some((part) => says(part, 'bakım') && isOfTrade(part));
}
