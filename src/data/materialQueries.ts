import { combineLatest, map, type Observable, of, switchMap } from 'rxjs';
import { type FieldFilter, type Question, readOneSoon, watchList, watchOne } from '#/data/query';
import type { DataRepository } from '#/data/repository';
import { byId, ifRefused, orElse } from '#/data/streams';
import { addDays } from '#/kit/text/calendar';
import { compareByNamePlain, comparePlain, newestOnce } from '#/kit/text/order';
import {
  compareRequestsBySchedule,
  type MaterialRequestRecord,
  materialRequest,
} from '#/model/materialRequest';
import { isShownToDepot, materialRequestConcerns } from '#/model/materialRequestState';
import { type StockCustodyRecord, stockCustodyFromMap } from '#/model/stockCustody';
import { type TeamVehicle, teamVehicle, vehicleDepotId, vehicleOfMember } from '#/model/teamVehicle';
import { type VehicleLevels, vehicleLevels } from '#/model/vehicleLevels';

const requests = (repository: DataRepository, question: Omit<Question, 'path'>) =>
  watchList({ path: repository.path('malzemeTalepleri'), ...question }, materialRequest.read);

/** What the depot has to do, in the order of the jobs. Lists of cancelled jobs stay open: the newest come first. */
export const watchOpenMaterialRequests = (repository: DataRepository) =>
  requests(repository, {
    filters: [['durum', 'in', ['bekliyor', 'hazir']]],
    order: '-tarih',
    limit: 200,
  }).pipe(map((found) => found.filter(isShownToDepot).sort(compareRequestsBySchedule)));

/** A technician says that he received something else. */
export const watchCorrectionRequests = (repository: DataRepository) =>
  requests(repository, { filters: [['ustaOnay', '==', 'duzeltme']], limit: 100 }).pipe(
    map((found) => found.sort(compareRequestsBySchedule)),
  );

/** The newest first, and those of this month's jobs, however long ago they were planned. */
export function watchMaterialRequestsOfTechnician(
  repository: DataRepository,
  uid: string,
  now = new Date(),
): Observable<MaterialRequestRecord[]> {
  const his: FieldFilter = ['ustaUid', '==', uid];
  return combineLatest([
    requests(repository, { filters: [his], order: '-tarih', limit: 100 }),
    requests(repository, { filters: [his, ['zaman', '>=', addDays(now, -30)]] }),
  ]).pipe(map((found) => newestOnce(...found)));
}

/** Returns that are on their way to the depot. */
export const watchOpenReturnsCarriedBy = (repository: DataRepository, holderId: string) =>
  requests(repository, {
    filters: [
      ['tasiyici', '==', holderId],
      ['tur', '==', 'iade'],
      ['durum', 'in', ['bekliyor', 'hazir']],
    ],
    limit: 100,
  });

/** What concerns a team vehicle: its own requests, and those of its technicians that will end in it. */
export function watchVehicleRequests(
  repository: DataRepository,
  vehicleId: string,
): Observable<MaterialRequestRecord[]> {
  const holderId = vehicleDepotId(vehicleId);
  // Asked at once, not after the vehicle: the page has to hear where this phone never had them.
  const own = requests(repository, { filters: [['tasiyici', '==', holderId]], order: '-tarih', limit: 100 });
  const ofMembers = watchTeamVehicle(repository, vehicleId).pipe(
    switchMap((vehicle) => {
      // A question can't name more than thirty people.
      const members = (vehicle?.uyeler ?? []).slice(0, 30);
      if (members.length === 0) return of([]);
      const given = requests(repository, {
        filters: [['ustaUid', 'in', members]],
        order: '-tarih',
        limit: 200,
      });
      return orElse(given, []).pipe(
        map((found) => found.filter((one) => materialRequestConcerns(one, holderId, members))),
      );
    }),
  );
  return combineLatest([own, ofMembers]).pipe(map((found) => newestOnce(...found)));
}

export const watchTeamVehicles = (repository: DataRepository) =>
  watchList({ path: repository.path('ekipAraclari') }, teamVehicle.read).pipe(
    map((found) => found.sort(compareByNamePlain)),
  );

const watchTeamVehicle = (repository: DataRepository, id: string): Observable<TeamVehicle | null> =>
  watchOne(repository.path('ekipAraclari', id), teamVehicle.read);

const watchVehicleOfMember = (repository: DataRepository, uid: string) =>
  watchList(
    { path: repository.path('ekipAraclari'), filters: [['uyeler', 'array-contains', uid]], limit: 10 },
    teamVehicle.read,
  ).pipe(map((found) => vehicleOfMember(found, uid) ?? null));

/** By holder, as `vehicleDepotId` names a team vehicle. */
export const watchVehicleLevels = (
  repository: DataRepository,
): Observable<ReadonlyMap<string, VehicleLevels>> =>
  watchList({ path: repository.path('aracSeviyeleri') }, vehicleLevels.read).pipe(map(byId));
export const watchVehicleTargetLevels = (repository: DataRepository, holderId: string) =>
  watchOne(repository.path('aracSeviyeleri', holderId), vehicleLevels.read);

export const watchAllCustody = (repository: DataRepository) =>
  watchList({ path: repository.path('zimmetler') }, stockCustodyFromMap).pipe(
    map((found) => found.sort((a, b) => comparePlain(a.ustaAd, b.ustaAd))),
  );
export const watchStockCustody = (repository: DataRepository, holderId: string) =>
  watchOne(repository.path('zimmetler', holderId), stockCustodyFromMap);

/** As it stands: what the phone keeps may be from yesterday. Fails where the phone has nothing to fall back on. */
export const loadStockCustody = (repository: DataRepository, holderId: string) =>
  readOneSoon(repository.path('zimmetler', holderId), stockCustodyFromMap);

/** Where a technician's material lies. */
export interface OwnVehicle {
  /** Null when he has one to himself. */
  teamVehicle: TeamVehicle | null;
  custody: StockCustodyRecord;
  levels: VehicleLevels | null;
  /** Of a shared vehicle: returns of the whole team, and what was his before he joined it. */
  openReturns: readonly MaterialRequestRecord[];
  ownCustody: StockCustodyRecord | null;
}

/**
 * Follows a technician into another vehicle. The vehicle and what lies in it change together: nobody sees a
 * colleague's material as his own. One that he has left may be refused before the next is known, and is empty until then.
 */
export const watchVehicle = (repository: DataRepository, uid: string): Observable<OwnVehicle> =>
  watchVehicleOfMember(repository, uid).pipe(
    switchMap((vehicle) => {
      const holderId = vehicle ? vehicleDepotId(vehicle.id) : uid;
      return combineLatest({
        teamVehicle: of(vehicle),
        custody: ifRefused(watchStockCustody(repository, holderId), null).pipe(
          map((found) => found ?? stockCustodyFromMap(holderId, {}, new Date())),
        ),
        levels: ifRefused(watchVehicleTargetLevels(repository, holderId), null),
        openReturns: vehicle ? ifRefused(watchOpenReturnsCarriedBy(repository, holderId), []) : of([]),
        ownCustody: vehicle ? watchStockCustody(repository, uid) : of(null),
      });
    }),
  );
