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

  const counted = maintenanceWorkKindsFor(trades, device);
  const isOfTrade = (part: string) =>
    kinds.some((kind) => foldForSearch(kind) === foldForSearch(part)) || namesTradeOf(device, part, trades);
  return parts.some((part) => matchesAnyKeyword([part], counted) && isOfTrade(part));
}

/** By its name, or by maintenance that has a word of its own there: "Bakım" is said in all trades. */
export function namesTradeOf(device: CustomerDeviceRecord, work: string, trades: Trades): boolean {
  const named = findServiceCategory({ name: work }, trades);
  if (named) return named === serviceCategoryForDevice(trades, device);
  const onlyHere = maintenanceWorkKindsFor(trades, device).filter((kind) => !says(kind, /bakim/));
  return isWorkOfKind(work, onlyHere);
}
