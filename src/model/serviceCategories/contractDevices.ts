import { foldForSearch, searchKey } from '#/kit/text/turkish';
import type { ContractRecord } from '#/model/contract';
import type { CustomerDeviceRecord } from '#/model/device';
import { categoriesNamedIn, serviceCategoryForDevice, type Trades } from '#/model/serviceCategories/lookups';
import { onlyDeviceMaintained } from '#/model/serviceCategories/onlyDeviceMaintained';

type NamedContract = Pick<ContractRecord, 'ad' | 'musteriAd'>;

/** The devices of all trades that its name speaks of; undefined where it speaks of none. */
export function devicesNamedBy(
  { ad, musteriAd }: NamedContract,
  devices: readonly CustomerDeviceRecord[],
): CustomerDeviceRecord[] | undefined {
  // "PETEK APT. BAKIMI" says nothing of heating, whether she is "Petek Apt." or "Petek Apartmanı".
  const customer = `${searchKey(musteriAd)} `;
  const shortened = customer.replace(/ (..).*/, ' (?=$1)');
  const work = ` ${searchKey(ad)} `.replace(new RegExp(` (${customer}|${shortened})`), ' ');
  const trades = categoriesNamedIn(work).map(({ key }) => key);
  return trades.length > 0 ? devices.filter((one) => trades.includes(tradeOfDevice(one))) : undefined;
}

/** A device names its own, whatever the business works in. */
export const tradeOfDevice = (one: CustomerDeviceRecord) =>
  serviceCategoryForDevice({ chosen: [], professions: [] }, one)?.key ?? (one.meslekId || one.tur);

/** What a new contract is for, as long as nobody has ticked it. Who checks extinguishers doesn't refill them. */
export function devicesMaintained(
  one: NamedContract,
  devices: readonly CustomerDeviceRecord[],
  trades: Trades,
): string[] {
  const only = onlyDeviceMaintained(one.ad, devices, trades);
  if (only) return [only];
  const isMaintenance = foldForSearch(one.ad).includes('bakim');
  return (isMaintenance && devicesNamedBy(one, devices)?.map(({ id }) => id)) || [];
}
