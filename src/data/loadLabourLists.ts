import { within } from '#/data/cloudFailure';
import { newId, readOne } from '#/data/query';
import type { DataRepository } from '#/data/repository';
import { type LabourPriceItem, labourItemsFromTariff, labourPay, labourPrices } from '#/model/labourList';

export interface LabourLists {
  prices: LabourPriceItem[];
  /** What technicians earn, by the item's id. */
  earnings: Record<string, number>;
}

/** Both price lists for their editor: fresh when there is a connection, else as this session has them. */
export async function loadLabourListsForEditor(
  repository: DataRepository,
  held: LabourLists,
): Promise<LabourLists & { fromTariff: boolean }> {
  let { prices, earnings } = held;
  let isRead = false;
  try {
    const listed = await within(8, readOne(repository.path('iscilik', 'fiyatlar'), labourPrices.read));
    prices = listed?.kalemler ?? [];
    isRead = true;
    const paid = await within(8, readOne(repository.path('iscilik', 'hakedis'), labourPay.read));
    earnings = paid?.tutarlar ?? {};
  } catch (error) {
    console.error('İşçilik listesi okunamadı: ', error);
  }
  const tariff = repository.business.hakedisTarifesi;
  // An unread list isn't an empty one: saving the tariff would replace it.
  if (!isRead || prices.length > 0 || tariff.length === 0) return { prices, earnings, fromTariff: false };
  return { ...labourItemsFromTariff(tariff, newId), fromTariff: true };
}
