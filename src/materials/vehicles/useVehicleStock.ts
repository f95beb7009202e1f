import { of } from 'rxjs';
import { useAppState, useBusiness } from '#/account/appState';
import { useQuery } from '#/account/useQuery';
import {
  watchMaterialRequestsOfTechnician,
  watchStockCustody,
  watchTeamVehicles,
  watchVehicleRequests,
  watchVehicleTargetLevels,
} from '#/data/materialQueries';
import { useLive } from '#/data/useLive';
import { useWatch } from '#/data/useWatch';
import { compareByMovedDescending } from '#/materials/movementTexts';
import { type VehicleInView, vehicleInView } from '#/materials/vehicles/vehicleInView';
import type { MaterialRequestRecord } from '#/model/materialRequest';
import { custodyLessPendingReturns, materialRequestConcerns } from '#/model/materialRequestState';
import { computeRestockLines, incomingQuantities } from '#/model/restock';
import type { StockCardRecord } from '#/model/stockCard';
import type { StockCustodyRecord } from '#/model/stockCustody';
import type { VehicleLevels } from '#/model/vehicleLevels';

/** One vehicle with what lies in it; `vehicle` is undefined until it is known, null once it was removed. */
export function useVehicleStock(holderId: string) {
  const { repository, passiveStockCards } = useAppState();
  const archive = useLive(passiveStockCards);
  const business = useBusiness();
  const vehicles = useQuery(watchTeamVehicles);
  const custody = useQuery(watchStockCustody, holderId);
  const vehicle = vehicles.value && vehicleInView(holderId, vehicles.value, business, custody.value?.ustaAd);
  const teamVehicleId = vehicle?.isShared ? vehicle.vehicle.id : undefined;
  const isKnown = vehicle != null;

  const levels = useQuery(watchVehicleTargetLevels, holderId);
  const requests = useWatch(() => {
    if (!isKnown) return of(undefined);
    return teamVehicleId
      ? watchVehicleRequests(repository, teamVehicleId)
      : watchMaterialRequestsOfTechnician(repository, holderId);
  }, [repository, holderId, teamVehicleId, isKnown]);

  const isAnswered = [custody, levels].every(
    ({ value, error }) => value !== undefined || error !== undefined,
  );
  return {
    vehicle,
    /** Whoever edits a vehicle or its levels has to see what is there: saving replaces it. */
    isCustodyKnown: custody.value !== undefined,
    areLevelsKnown: levels.value !== undefined,
    stock:
      vehicle &&
      isAnswered &&
      requests.value &&
      stockOf(vehicle, custody.value ?? null, levels.value ?? null, requests.value, archive),
    hasFailed: (vehicle ? requests : vehicles).error !== undefined,
    retry: (vehicle ? requests : vehicles).retry,
  };
}

function stockOf(
  { holderId, members }: VehicleInView,
  custody: StockCustodyRecord | null,
  levels: VehicleLevels | null,
  requests: readonly MaterialRequestRecord[],
  archive: readonly StockCardRecord[],
) {
  const movements = requests
    .filter((one) => materialRequestConcerns(one, holderId, members))
    .sort(compareByMovedDescending);
  const incoming = incomingQuantities(movements);
  const hasLevels = levels !== null && Object.keys(levels.kalemler).length > 0;
  return {
    custody,
    levels,
    hasLevels,
    movements,
    /** Material that the depot expects back stays where it is. */
    movable: custody && custodyLessPendingReturns(custody, movements),
    missing: hasLevels ? computeRestockLines(custody, levels, incoming, archive) : [],
    isSomethingOnItsWay: incoming.size > 0,
  };
}
export type VehicleStock = ReturnType<typeof stockOf>;
