import { combineLatest, map, type Observable, of, switchMap } from 'rxjs';
import { useAppState } from '#/account/appState';
import { vehicleKeyOfMember, watchOpenReturnsCarriedBy, watchStockCustody } from '#/data/materialQueries';
import type { DataRepository } from '#/data/repository';
import { orElse } from '#/data/streams';
import { useLive } from '#/data/useLive';
import { useWatch } from '#/data/useWatch';
import { type JobMaterial, jobMaterial, noMaterial } from '#/field/finish/usedMaterial';
import type { MaterialRequestRecord } from '#/model/materialRequest';
import { custodyLessPendingReturns } from '#/model/materialRequestState';
import { type StockCustodyRecord, stockCustodyFromMap } from '#/model/stockCustody';
import { isTeamVehicleKey } from '#/model/teamVehicle';

interface Vehicle {
  custody: StockCustodyRecord;
  /** Of the whole team that works from it. */
  returns: readonly MaterialRequestRecord[];
}

const watchVehicle = (repository: DataRepository): Observable<Vehicle | null> =>
  vehicleKeyOfMember(repository, repository.person.id).pipe(
    switchMap((holderId) =>
      combineLatest([
        orElse(watchStockCustody(repository, holderId), null),
        isTeamVehicleKey(holderId) ? orElse(watchOpenReturnsCarriedBy(repository, holderId), []) : of([]),
      ]).pipe(
        map(([found, returns]) => ({
          custody: found ?? stockCustodyFromMap(holderId, {}, new Date()),
          returns,
        })),
      ),
    ),
  );

/** Only a business has a depot, and vehicles with material of it. */
export function useJobMaterial(appointmentId: string): JobMaterial {
  const { repository, ownMaterialRequests } = useAppState();
  const { isBusinessAccount } = repository;
  const requests = useLive(ownMaterialRequests);
  const { value: vehicle } = useWatch(
    () => (isBusinessAccount ? watchVehicle(repository) : of(null)),
    [repository, isBusinessAccount],
  );
  if (!isBusinessAccount) return noMaterial;
  const all = [...requests, ...(vehicle?.returns ?? [])];
  return jobMaterial(all, appointmentId, vehicle ? custodyLessPendingReturns(vehicle.custody, all) : null);
}
