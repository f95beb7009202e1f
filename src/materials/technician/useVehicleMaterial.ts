import { from, of } from 'rxjs';
import { useAppState } from '#/account/appState';
import { useLive } from '#/data/useLive';
import { useWatch } from '#/data/useWatch';
import { vehicleMaterial } from '#/materials/technician/vehicleMaterial';
import { fetchVehicleMovements } from '#/materials/technician/vehicleMovements';

/** Everything that "Aracım" shows; `vehicle` is undefined until it is known. */
export function useVehicleMaterial() {
  const { repository, ownMaterialRequests, ownJobs, ownVehicle } = useAppState();
  const uid = repository.person.id;
  const requests = useLive(ownMaterialRequests);
  const jobs = useLive(ownJobs);
  const vehicle = useLive(ownVehicle);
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
    areMovementsLoading: (movements.value === undefined && !movements.error) || jobs === undefined,
    /** What was read before stays. */
    haveMovementsFailed: movements.error !== undefined,
    reloadVehicleMovements: movements.retry,
  };
}
