import { isWorkOfKind, matchesAnyKeyword, partsOfWork } from '#/kit/text/phrases';
import { foldForSearch } from '#/kit/text/turkish';
import type { CustomerDeviceRecord } from '#/model/device';
import {
  findServiceCategory,
  maintenanceWorkKindsFor,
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

const says = (text: string, words: RegExp) => words.test(foldForSearch(text));

function isMaintenanceOf(device: CustomerDeviceRecord, work: string, trades: Trades): boolean {
  const parts = partsOfWork(work);
  const kinds = workKindsForDevice(trades, device);
  const isAnotherDevice = (part: string) =>
    // "Kombi değişimi" is another boiler, "Parça değişimi" is done on this one.
    says(part, /montaj|kurulum/) || (says(part, /degisim/) && !isWorkOfKind(part, kinds));
  if (parts.some(isAnotherDevice)) return false;

  const trade = serviceCategoryForDevice(trades, device);
  const counted = maintenanceWorkKindsFor(trades, device);
  // "Bakım" is said in all trades.
  const onlyHere = counted.filter((kind) => !says(kind, /bakim/));
  const isOfTrade = (part: string) => {
    if (kinds.some((kind) => foldForSearch(kind) === foldForSearch(part))) return true;
    const named = findServiceCategory({ name: part }, trades);
    return named ? named === trade : isWorkOfKind(part, onlyHere);
  };
  return parts.some((part) => matchesAnyKeyword([part], counted) && isOfTrade(part));
}
