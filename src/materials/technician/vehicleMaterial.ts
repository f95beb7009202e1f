/*
 * Turns loaded records into what a technician is shown about his vehicle: stock held, deliveries
 * to confirm, items at the depot, leftovers of cancelled jobs, shortages and recent movements.
 * vehicleMaterial narrows the requests to those that concern this custody, takes pending returns
 * off the stock, and hands both results to leftOfCancelledJobs. Nothing is fetched or written
 * here.
 */
import type { OwnVehicle } from '#/data/materialQueries';
import { compareByMovedDescending } from '#/materials/movementTexts';
import type { VehicleMovements } from '#/materials/technician/vehicleMovements';
import type { AppointmentRecord } from '#/model/appointment';
import { isSameMaterialLine, leastQuantity, type MaterialLine } from '#/model/materialLine';
import { type MaterialRequestRecord, materialRequestLines } from '#/model/materialRequest';
import {
  awaitsTechnicianConfirmation,
  custodyLessPendingReturns,
  isCorrectionRequested,
  isOpenReturn,
  materialRequestConcerns,
} from '#/model/materialRequestState';
import { computeRestockLines, incomingQuantities } from '#/model/restock';

type Request = MaterialRequestRecord;

export interface VehicleSources extends Omit<OwnVehicle, 'teamVehicle'> {
  uid: string;
  movements: VehicleMovements | null;
  requests: readonly Request[];
  jobs: readonly AppointmentRecord[];
}

/** What the technician has, what he is still asked, and what the depot owes him an answer to. */
export function vehicleMaterial(sources: VehicleSources) {
  const { uid, custody, levels, openReturns, ownCustody, movements, requests, jobs } = sources;
  const concerning = requests.filter((one) => materialRequestConcerns(one, custody.id, [uid]));
  const ofColleagues = (all: readonly Request[]) => all.filter((one) => one.ustaUid !== uid);
  // His own the phone knows better: what it has just written isn't in what the server told.
  const told = ofColleagues(movements?.requests ?? []);
  // Each colleague's request is tested under his own ustaUid, not the viewer's, so that it can
  // count as incoming for the shared vehicle when the missing lines are computed.
  const comingForColleagues = told.filter((one) => materialRequestConcerns(one, custody.id, [one.ustaUid]));
  const held = custodyLessPendingReturns(custody, [...requests, ...openReturns]);
  // The spread gives sort a new array, so the caller's requests keep their order. Without
  // movements, moved holds the given requests alone and counts is empty.
  return {
    held,
    ownHeld: ownCustody && custodyLessPendingReturns(ownCustody, requests),
    toConfirm: [...requests, ...told].filter(awaitsTechnicianConfirmation),
    atDepot: [
      ...requests.filter(isCorrectionRequested),
      ...[...requests, ...ofColleagues(openReturns)].filter(isOpenReturn),
    ],
    leftOfCancelledJobs: leftOfCancelledJobs(jobs, requests, concerning, held.lines),
    missing: levels
      ? computeRestockLines(custody, levels, incomingQuantities([...concerning, ...comingForColleagues]))
      : [],
    moved: [...requests, ...told].sort(compareByMovedDescending).slice(0, 25),
    counts: (movements?.counts ?? []).slice(0, 10),
  };
}

/**
 * Handed over for a job that no longer takes place, as far as other jobs haven't used it. Once something of it was
 * returned, nobody asks again.
 */
function leftOfCancelledJobs(
  jobs: readonly AppointmentRecord[],
  requests: readonly Request[],
  concerning: readonly Request[],
  held: readonly MaterialLine[],
): { job: AppointmentRecord; lines: MaterialLine[] }[] {
  // One return that names the job is enough to drop the whole job below, however little of its
  // material came back.
  const returned = new Set(requests.filter(({ tur }) => tur === 'iade').map(({ randevuId }) => randevuId));
  return jobs
    .filter(({ id, durum }) => durum === 'iptal' && !returned.has(id))
    .map((job) => ({
      job,
      lines: concerning
        .filter((one) => one.randevuId === job.id && one.zimmeteYazildi && one.kullanilan === null)
        .flatMap(materialRequestLines)
        .map((line) => {
          // Capped by what the vehicle still holds: 5 handed over with 3 left gives 3. Material no
          // longer held counts as 0, and a line not above leastQuantity falls out.
          const there = held.find((one) => isSameMaterialLine(one, line))?.miktar ?? 0;
          return { ...line, miktar: Math.min(line.miktar, there) };
        })
        .filter(({ miktar }) => miktar > leastQuantity),
    }))
    .filter(({ lines }) => lines.length > 0);
}
