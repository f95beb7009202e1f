import { sumOf } from '#/kit/text/numbers';
import type { MaterialRequestRecord } from '#/model/materialRequest';
import { isStillWanted } from '#/model/materialRequestState';
import { stockCard } from '#/model/stockCard';
import { isServiceCard } from '#/model/stockLevel';
import { reservedQuantity, type StockReservation, stockReservation } from '#/model/stockReservation';
import type { Write } from '#/model/writes';
import { isConfirmedSupply } from '#cloud/functions/material/requestBookings';
import { isPossibleId } from '#cloud/functions/possibleId';
import type { Reader } from '#cloud/functions/reader';
import { exactQuantity } from '#cloud/functions/stock/averageCost';

/** Until a technician has his list, the depot keeps its material for him. `request` is missing once deleted. */
export async function reservationWrites(
  id: string,
  request: MaterialRequestRecord | undefined,
  root: string,
  read: Reader,
): Promise<Write[]> {
  const path = `${root}/rezervasyonlar/${id}`;
  const before = await read.record(stockReservation, path);
  const after = request && reservationFor(request);
  if (JSON.stringify(before) === JSON.stringify(after)) return [];

  const writes: Write[] = [after ? { path, set: stockReservation.whole(after) } : { path, delete: true }];
  const cards = new Set([...(before?.stokIdler ?? []), ...(after?.stokIdler ?? [])]);
  for (const cardId of cards) {
    const card = await read.record(stockCard, `${root}/stok/${cardId}`);
    if (!card) continue;
    const all = await read.records(stockReservation, `${root}/rezervasyonlar`, (some) =>
      some.where('stokIdler', 'array-contains', cardId),
    );
    const others = all.filter((one) => one.id !== id);
    const promised = sumOf([...others, ...(after ? [after] : [])], (one) => reservedQuantity(one, cardId));
    const rezerve = isServiceCard(card) ? 0 : exactQuantity(promised);
    if (rezerve !== card.rezerve) writes.push({ path: `${root}/stok/${cardId}`, update: { rezerve } });
  }
  return writes;
}

function reservationFor(request: MaterialRequestRecord): StockReservation | undefined {
  const { id, tur, durum, musteriAd, ustaAd, isAdi, neden, randevuId, zaman } = request;
  const isWaiting = ['bekliyor', 'hazir', 'teslim'].includes(durum) && !isConfirmedSupply(request);
  if (tur !== 'liste' || !isWaiting || !isStillWanted(request)) return undefined;
  const kalemler: { [cardId: string]: number } = {};
  for (const { stokId, miktar } of request.kalemler) {
    if (stokId && isPossibleId(stokId)) kalemler[stokId] = exactQuantity((kalemler[stokId] ?? 0) + miktar);
  }
  const stokIdler = Object.keys(kalemler);
  if (stokIdler.length === 0) return undefined;
  // In the order in which a reservation is read.
  return { kalemler, stokIdler, musteriAd, ustaAd, neden: neden || isAdi, randevuId, zaman, id };
}
