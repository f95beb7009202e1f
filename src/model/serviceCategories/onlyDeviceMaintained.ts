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
 * Maintenance that names no device leaves it due, and its owner is reminded again. Who has a single one means that, as
 * long as the words are of its trade.
 */
export function onlyDeviceMaintained(
  work: string,
  [device, ...others]: readonly CustomerDeviceRecord[],
  trades: Trades,
): string | null {
  return device && others.length === 0 && isMaintenanceOf(device, work, trades) ? device.id : null;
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
