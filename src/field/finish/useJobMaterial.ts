import { useAppState } from '#/account/appState';
import { useLive } from '#/data/useLive';
import { type JobMaterial, jobMaterial } from '#/field/finish/usedMaterial';
import type { AppointmentRecord } from '#/model/appointment';
import { custodyLessPendingReturns } from '#/model/materialRequestState';

/** Nothing for who works alone: only a team's technicians have a depot, and vehicles with material of it. */
export function useJobMaterial({ id, alinanMalzeme }: AppointmentRecord): JobMaterial {
  const { ownMaterialRequests, ownVehicle } = useAppState();
  const requests = useLive(ownMaterialRequests);
  const vehicle = useLive(ownVehicle);
  const all = [...requests, ...(vehicle?.openReturns ?? [])];
  const held = vehicle ? custodyLessPendingReturns(vehicle.custody, all) : null;
  return jobMaterial(all, id, held, alinanMalzeme);
}
