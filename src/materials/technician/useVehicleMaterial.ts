import { combineLatest, from, map, of, switchMap } from 'rxjs';
import { useAppState } from '#/account/appState';
import { useQuery } from '#/account/useQuery';
import {
  watchOpenReturnsCarriedBy,
  watchStockCustody,
  watchVehicleOfMember,
  watchVehicleTargetLevels,
} from '#/data/materialQueries';
import type { DataRepository } from '#/data/repository';
import { orElse } from '#/data/streams';
import { useLive } from '#/data/useLive';
import { useWatch } from '#/data/useWatch';
import { vehicleMaterial } from '#/materials/technician/vehicleMaterial';
import { fetchVehicleMovements } from '#/materials/technician/vehicleMovements';
import { stockCustodyFromMap } from '#/model/stockCustody';
import { vehicleDepotId } from '#/model/teamVehicle';

/** The vehicle, and what lies in it, change together: nobody sees a colleague's material as his own. */
const watchVehicle = (repository: DataRepository, uid: string) =>
  orElse(watchVehicleOfMember(repository, uid), null).pipe(
    switchMap((teamVehicle) => {
      const holderId = teamVehicle ? vehicleDepotId(teamVehicle.id) : uid;
      return combineLatest({
        teamVehicle: of(teamVehicle),
        custody: watchStockCustody(repository, holderId).pipe(
          map((found) => found ?? stockCustodyFromMap(holderId, {}, new Date())),
        ),
        levels: orElse(watchVehicleTargetLevels(repository, holderId), null),
        openReturns: teamVehicle ? orElse(watchOpenReturnsCarriedBy(repository, holderId), []) : of([]),
        ownCustody: teamVehicle ? orElse(watchStockCustody(repository, uid), null) : of(null),
      });
    }),
  );

/** Everything that "Aracım" shows; `vehicle` is undefined until it is known. */
export function useVehicleMaterial() {
  const { repository, ownMaterialRequests, ownJobs } = useAppState();
  const uid = repository.person.id;
  const requests = useLive(ownMaterialRequests);
  const jobs = useLive(ownJobs);
  const { value: vehicle, error, retry } = useQuery(watchVehicle, uid);
  // Colleagues' requests can't be watched; the server tells what became of them when it is asked.
  const sharedId = vehicle?.teamVehicle?.id;
  const movements = useWatch(() => (sharedId ? from(fetchVehicleMovements()) : of(null)), [sharedId]);

  return {
    vehicle,
    material:
      vehicle &&
      vehicleMaterial({
        ...vehicle,
        uid,
        requests,
        jobs: jobs?.records ?? [],
        movements: movements.value ?? null,
      }),
    hasFailed: vehicle === undefined && error !== undefined,
    retry,
    areMovementsLoading: (movements.value === undefined && !movements.error) || jobs === undefined,
    /** What was read before stays. */
    haveMovementsFailed: movements.error !== undefined,
    reloadVehicleMovements: movements.retry,
  };
}
