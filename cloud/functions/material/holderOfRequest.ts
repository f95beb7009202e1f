import type { MaterialRequestRecord } from '#/model/materialRequest';
import { teamVehicle, vehicleDepotId, vehicleOfMember } from '#/model/teamVehicle';
import type { Reader } from '#cloud/functions/reader';

/** Whose vehicle: as the request says, else that in which the technician drives, else his own. */
export async function holderOfRequest(
  { tasiyici, ustaUid }: MaterialRequestRecord,
  root: string,
  read: Reader,
): Promise<string> {
  if (tasiyici || !ustaUid) return tasiyici;
  const vehicle = vehicleOfMember(await read.records(teamVehicle, `${root}/ekipAraclari`), ustaUid);
  return vehicle ? vehicleDepotId(vehicle.id) : ustaUid;
}
