import { addMonths, startOfDay } from '#/kit/text/calendar';
import { matchesAnyKeyword, partsOfWork } from '#/kit/text/phrases';
import { foldForSearch } from '#/kit/text/turkish';
import { type CustomerDeviceRecord, deviceWithPlace, nextMaintenanceDate } from '#/model/device';
import type { JobRecord } from '#/model/job';
import { maintenanceWorkKindsFor, type Trades, workKindsForDevice } from '#/model/serviceCategories/lookups';
import { namesTradeOf } from '#/model/serviceCategories/onlyDeviceMaintained';

/**
 * A job names one device or none, and whoever looks after one air conditioner mostly does the others, too. These of the
 * customer's are due as well: unless somebody says that they are done, he is called for them again.
 */
export function maybeMaintainedToo(
  { cihazId, islemler, tarih }: Pick<JobRecord, 'cihazId' | 'islemler' | 'tarih'>,
  devices: readonly CustomerDeviceRecord[],
  trades: Trades,
): CustomerDeviceRecord[] {
  // The thermostat beside a boiler belongs to no trade, and is never maintained.
  const possible = devices.filter(({ id, meslekId, bakimAy }) =>
    cihazId ? id === cihazId : meslekId || bakimAy > 0,
  );
  const isOneTrade = new Set(possible.map(tradeOf)).size === 1;
  const maintained = islemler.flatMap(partsOfWork).flatMap((work) => {
    const meant = possible.filter(
      (one) =>
        matchesAnyKeyword([withoutInstallation(work)], maintenanceWorkKindsFor(trades, one)) &&
        (isOneTrade || namesTradeOf(one, work, trades) || isOfferedFor(one, work, trades)),
    );
    // Work at a boiler or an air conditioner: who says yes too quickly is never reminded of the other.
    const [trade, ...others] = new Set(meant.map(tradeOf));
    return trade === undefined || others.length > 0 ? [] : trade;
  });
  const isOnlyOne = (one: CustomerDeviceRecord) =>
    !cihazId && devices.filter((other) => other.bakimAy > 0 && tradeOf(other) === tradeOf(one)).length === 1;
  return devices.filter(
    (one) =>
      one.id !== cihazId && maintained.includes(tradeOf(one)) && isStillDue(one, tarih, isOnlyOne(one)),
  );
}

/** "Yıllık bakım" is tapped for a boiler, and no air conditioner has it; "Bakım" is said of both. */
function isOfferedFor(one: CustomerDeviceRecord, work: string, trades: Trades): boolean {
  const said = foldForSearch(work);
  const offered = one.meslekId ? workKindsForDevice(trades, one) : [];
  return said !== 'bakim' && offered.some((kind) => foldForSearch(kind) === said);
}

const tradeOf = ({ meslekId, tur }: CustomerDeviceRecord) => meslekId || tur;

/** What is put in counts as maintained, but says nothing about what stands beside it. */
const withoutInstallation = (work: string) => work.replace(/montaj|kurulum/gi, '');

/**
 * Within a month, also where the reminder was put off: the customer has just been called. Where no other can be meant,
 * however early it was done.
 */
function isStillDue(one: CustomerDeviceRecord, day: Date, isOnlyOne: boolean): boolean {
  const next = nextMaintenanceDate(one);
  const isDoneSince = one.sonBakim !== null && one.sonBakim >= startOfDay(day);
  return next !== null && !isDoneSince && (isOnlyOne || startOfDay(next) <= addMonths(day, 1));
}

/** The answer is which of them were. `isNamed`: the job names another one. */
export function maintainedTooQuestion(devices: readonly CustomerDeviceRecord[], isNamed: boolean) {
  const these = devices.length > 1 ? 'Bunların' : 'Bunun';
  return {
    title: isNamed ? `${these} da bakımı yapıldı mı?` : `${these} bakımı mı yapıldı?`,
    text: `${devices.map(deviceWithPlace).join('\n')}\n\nYapıldıysa müşteriye yeniden hatırlatılmaz.`,
    answers: { Hayır: [], 'Evet, yapıldı': devices },
  };
}
