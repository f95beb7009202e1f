import { of } from 'rxjs';
import { useAppState, useBusiness } from '#/account/appState';
import {
  watchMaterialRequestsOfTechnician,
  watchStockCustody,
  watchTeamVehicles,
  watchVehicleRequests,
  watchVehicleTargetLevels,
} from '#/data/materialQueries';
import { useWatch } from '#/data/useWatch';
import { type VehicleInView, vehicleInView } from '#/materials/vehicles/vehicleInView';
import { custodyLessPendingReturns, materialRequestConcerns } from '#/model/materialRequestState';
import { computeRestockLines, incomingQuantities } from '#/model/restock';

/** One vehicle with what lies in it; `vehicle` is undefined until it is known, null once it was removed. */
export function useVehicleStock(holderId: string) {
  const { repository } = useAppState();
  const business = useBusiness();
  const { value: vehicles } = useWatch(() => watchTeamVehicles(repository), [repository]);
  const vehicle = vehicles && vehicleInView(holderId, vehicles, business);
  const teamVehicleId = vehicle?.isShared ? vehicle.vehicle.id : undefined;
  const isKnown = vehicle != null;

  const custody = useWatch(() => watchStockCustody(repository, holderId), [repository, holderId]);
  const levels = useWatch(() => watchVehicleTargetLevels(repository, holderId), [repository, holderId]);
  const requests = useWatch(() => {
    if (!isKnown) return of(undefined);
    return teamVehicleId
      ? watchVehicleRequests(repository, teamVehicleId)
      : watchMaterialRequestsOfTechnician(repository, holderId);
  }, [repository, holderId, teamVehicleId, isKnown]);

  return {
    vehicle,
    isCustodyKnown: custody.value !== undefined,
    stock: vehicle && requests.value && stockOf(vehicle, custody.value, levels.value, requests.value),
    hasFailed: requests.value === undefined && requests.error !== undefined,
    retry: requests.retry,
  };
}

type Custody = Parameters<typeof computeRestockLines>[0];
type Levels = Parameters<typeof computeRestockLines>[1];
type Requests = Parameters<typeof incomingQuantities>[0];

function stockOf(
  { holderId, members }: VehicleInView,
  custody: Custody | undefined = null,
  levels: Levels | null = null,
  requests: Requests,
) {
  const movements = requests.filter((one) => materialRequestConcerns(one, holderId, members));
  const incoming = incomingQuantities(movements);
  const hasLevels = levels !== null && Object.keys(levels.kalemler).length > 0;
  return {
    custody,
    levels,
    hasLevels,
    movements,
    /** Material that the depot expects back stays where it is. */
    movable: custody && custodyLessPendingReturns(custody, movements),
    missing: hasLevels ? computeRestockLines(custody, levels, incoming) : [],
    isSomethingOnItsWay: incoming.size > 0,
  };
}
export type VehicleStock = ReturnType<typeof stockOf>;
