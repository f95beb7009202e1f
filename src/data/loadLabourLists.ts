import { within } from '#/data/cloudFailure';
import { newId, type Read, readOne } from '#/data/query';
import type { DataRepository } from '#/data/repository';
import { type LabourPriceItem, labourItemsFromTariff, labourPay, labourPrices } from '#/model/labourList';

export interface LabourLists {
  prices: readonly LabourPriceItem[];
  /** What technicians earn, by the item's id. */
  earnings: Readonly<Record<string, number>>;
}

/**
 * Both price lists for their editor: fresh when there is a connection, else as this session has them. Fails when
 * neither knows them: saving an unread list as an empty one would wipe it.
 */
export async function loadLabourListsForEditor(
  repository: DataRepository,
  held: LabourLists,
): Promise<LabourLists & { fromTariff: boolean }> {
  const fresh = <T>(id: string, read: Read<T>) =>
    within(8, readOne(repository.path('iscilik', id), read)).catch((error) => {
      console.error('İşçilik listesi okunamadı: ', error);
      return undefined;
    });
  const [listed, paid] = await Promise.all([
    fresh('fiyatlar', labourPrices.read),
    fresh('hakedis', labourPay.read),
  ]);
  const isUnknown =
    (listed === undefined && held.prices.length === 0) ||
    (paid === undefined && Object.keys(held.earnings).length === 0);
  if (isUnknown) throw new Error('the labour lists are not on this phone');

  const prices = listed === undefined ? held.prices : (listed?.kalemler ?? []);
  const earnings = paid === undefined ? held.earnings : (paid?.tutarlar ?? {});
  const tariff = repository.business.hakedisTarifesi;
  if (prices.length > 0 || tariff.length === 0) return { prices, earnings, fromTariff: false };
  return { ...labourItemsFromTariff(tariff, newId), fromTariff: true };
}
