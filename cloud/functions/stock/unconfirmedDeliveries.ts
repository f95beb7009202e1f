import { isSameMaterialLine } from '#/model/materialLine';
import { type MaterialRequestRecord, materialRequest, materialRequestLines } from '#/model/materialRequest';
import { awaitsTechnicianConfirmation, isCorrectionRequested } from '#/model/materialRequestState';
import type { UserRecord } from '#/model/user';
import { holderOfRequest } from '#cloud/functions/material/holderOfRequest';
import type { Reader } from '#cloud/functions/reader';
import type { Item } from '#cloud/functions/stock/StockBook';

/**
 * What technicians have taken along and not confirmed yet: it has left the shelf, but not the books. `holder` is
 * the vehicle that is asked about, "" the depot. Nobody will confirm for somebody who has left.
 */
export async function unconfirmedDeliveries(
  holder: string,
  { id, ekip }: UserRecord,
  read: Reader,
): Promise<MaterialRequestRecord[]> {
  const root = `users/${id}`;
  const asked = await read.records(materialRequest, `${root}/malzemeTalepleri`, (all) =>
    all.where('ustaOnay', 'in', ['bekliyor', 'duzeltme']),
  );
  const deliveries: MaterialRequestRecord[] = [];
  for (const one of asked) {
    if (!(awaitsTechnicianConfirmation(one) || isCorrectionRequested(one)) || !(one.ustaUid in ekip))
      continue;
    if (!holder || (await holderOfRequest(one, root, read)) === holder) deliveries.push(one);
  }
  return deliveries;
}

/** As the technician says, where he received something else. */
export function deliveredQuantity(delivery: MaterialRequestRecord, wanted: Item): number {
  const received = isCorrectionRequested(delivery) ? delivery.duzeltme : [];
  return materialRequestLines(delivery).reduce(
    (sum, line, index) =>
      isSameMaterialLine(line, wanted) ? sum + (received[index]?.miktar ?? line.miktar) : sum,
    0,
  );
}
