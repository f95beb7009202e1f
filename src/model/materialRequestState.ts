import { isSameMaterialLine, leastQuantity } from '#/model/materialLine';
import { type MaterialRequestRecord, materialRequestLines } from '#/model/materialRequest';
import type { StockCustodyRecord } from '#/model/stockCustody';

type Request = MaterialRequestRecord;

export const isReceiptRequest = (one: Request) => one.tur === 'kabul';
export const isReceiptOrSaleRequest = (one: Request) => one.tur === 'kabul' || one.tur === 'satis';
export const isListRequest = (one: Request) => one.tur === 'liste';

export const countReadyRequestItems = (one: Request) => one.kalemler.filter((line) => line.hazir).length;

/** Why a list was written that fills a vehicle up again, and belongs to no job. */
export const vehicleRestockReason = 'Araç yenileme';
export const isVehicleRestockList = (one: Request) =>
  isListRequest(one) && !one.randevuId && one.neden === vehicleRestockReason;

/** What the depot gives to a technician or a vehicle. */
export const isSupply = ({ tur }: Request) => tur === 'liste' || tur === 'ek';
export const isSupplyAtDepot = (one: Request) =>
  isSupply(one) && (one.durum === 'bekliyor' || one.durum === 'hazir');

/** What the depot was asked for by a job that was cancelled since. */
export const isCancelledJobList = (one: Request) => one.randevuIptal && isSupplyAtDepot(one);
/** The job was done without it. The depot may only have forgotten to say that it has handed it over. */
export const isLeftByFinishedJob = (one: Request) => one.randevuBitti && one.durum !== 'teslim';
/** No technician had a part in that job: whoever ended the visit took the goods himself. */
export const isOfSelfDoneWork = (one: Request) => isLeftByFinishedJob(one) && !one.ustaUid;
/** The job that it was asked for still needs it, or somebody has it already. */
export const isStillWanted = (one: Request) => !isCancelledJobList(one) && !isLeftByFinishedJob(one);
/** Something of it has to go back on the shelf. */
export const isPreparedCancelledJobList = (one: Request) =>
  isCancelledJobList(one) && (one.durum === 'hazir' || countReadyRequestItems(one) > 0);
export const isShownToDepot = (one: Request) => !isCancelledJobList(one) || isPreparedCancelledJobList(one);

const isDelivered = (one: Request) => one.tur !== 'iade' && one.durum === 'teslim';
export const awaitsTechnicianConfirmation = (one: Request) => isDelivered(one) && one.ustaOnay === 'bekliyor';
export const isCorrectionRequested = (one: Request) => isDelivered(one) && one.ustaOnay === 'duzeltme';

/** The depot may still be looking at a correction: until then he has what he has counted. */
export const linesInHand = (one: Request) =>
  isCorrectionRequested(one) ? one.duzeltme : materialRequestLines(one);

export const isOpenReturn = (one: Request) =>
  one.tur === 'iade' && one.durum !== 'teslim' && one.durum !== 'reddedildi';

/** Material that somebody has in hand and has counted, whether or not the depot agrees. */
const isDeliveredSupply = (one: Request) =>
  isDelivered(one) && one.tur !== 'kullanim' && one.tur !== 'aktarma' && one.ustaOnay !== 'bekliyor';

/** What the finishing of a job offers as material to book on it. */
export const deliveredMaterialRequests = (requests: readonly Request[]) =>
  requests.filter((one) => isDeliveredSupply(one) && one.kullanilan === null);

/**
 * Whether a request is about what a holder keeps. `members` are the technicians of the vehicle: material for one
 * of them, not yet booked anywhere, will lie in it.
 */
export function materialRequestConcerns(one: Request, holderId: string, members: readonly string[]): boolean {
  if (one.tasiyici) {
    return one.tasiyici === holderId || (one.tur === 'aktarma' && one.ustaUid === holderId);
  }
  const isUnderway = !one.zimmeteYazildi && !['iade', 'kullanim', 'aktarma'].includes(one.tur);
  return isUnderway ? members.includes(one.ustaUid) : one.ustaUid === holderId;
}

/** What is still there to be used or returned: returns under way are as good as gone. */
export function custodyLessPendingReturns(
  custody: StockCustodyRecord,
  requests: readonly Request[],
): StockCustodyRecord {
  const returns = new Map(
    requests
      .filter((one) => isOpenReturn(one) && materialRequestConcerns(one, custody.id, []))
      .map((one) => [one.id, materialRequestLines(one)]),
  );
  if (returns.size === 0) return custody;
  const returned = [...returns.values()].flat();
  const lines = custody.lines
    .map((line) => ({
      ...line,
      miktar: returned
        .filter((other) => isSameMaterialLine(line, other))
        .reduce((left, other) => left - other.miktar, line.miktar),
    }))
    .filter((line) => line.miktar > leastQuantity);
  return { ...custody, lines };
}
