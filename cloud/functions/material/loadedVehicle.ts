import type { MaterialRequestRecord } from '#/model/materialRequest';
import { awaitsTechnicianConfirmation } from '#/model/materialRequestState';
import { isTeamVehicleKey } from '#/model/teamVehicle';
import type { Write } from '#/model/writes';
import { holderOfRequest } from '#cloud/functions/material/holderOfRequest';
import type { Reader } from '#cloud/functions/reader';

/**
 * Notes the vehicle into which the depot has given something. Until the technician confirms it, without a
 * connection perhaps days later, he may drive in another.
 */
export async function loadedVehicle(
  request: MaterialRequestRecord,
  root: string,
  read: Reader,
): Promise<Write[]> {
  const { id, tur, tasiyici } = request;
  if ((tur !== 'liste' && tur !== 'ek') || tasiyici || !awaitsTechnicianConfirmation(request)) return [];
  const holder = await holderOfRequest(request, root, read);
  if (!isTeamVehicleKey(holder)) return [];
  return [{ path: `${root}/malzemeTalepleri/${id}`, update: { tasiyici: holder } }];
}
