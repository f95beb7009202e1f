/*
 * Turns what a technician wants besides for a job into a request record that is written for the
 * depot. The depot's quantities are read first, since the question is built from them, his
 * vehicle's lines and the job's requests. The last quantities read stay in the module, so that a
 * second question soon after needs no new call.
 */
import type { SessionState } from '#/account/SessionState';
import { within } from '#/data/cloudFailure';
import { callFunction } from '#/data/cloudFunctions';
import { trackPendingWrite } from '#/data/pendingWrites';
import { newId } from '#/data/query';
import { askExtraMaterial } from '#/field/finish/askExtraMaterial';
import {
  buildExtraMaterialRequest,
  type DepotStockAmount,
  extraMaterialChoices,
  parseDepotStockAmounts,
} from '#/field/finish/extraMaterial';
import { ownVisitAsItStands } from '#/field/ownVisitAsItStands';
import { showSnackMessage } from '#/kit/dialogs/showSnackMessage';
import type { AppointmentRecord } from '#/model/appointment';
import { type MaterialRequestRecord, materialRequestToMap } from '#/model/materialRequest';
import { currentActorName } from '#/model/rights';

/** Asks the depot for what a job needs besides. */
export async function requestExtraMaterial(
  { repository, ownVehicle }: Pick<SessionState, 'repository' | 'ownVehicle'>,
  appointment: AppointmentRecord,
  requests: readonly MaterialRequestRecord[],
  page: { isOpen(): boolean },
): Promise<void> {
  const { person, business } = repository;
  const depot = await loadDepotStockAmounts(person.id);
  // The read above can take seconds, and he may have left the page meanwhile; without this the
  // question would open over another page.
  if (!page.isOpen()) return;
  const inVehicle = ownVehicle.value?.custody.lines ?? [];
  const wanted = await askExtraMaterial(extraMaterialChoices(inVehicle, requests, depot));
  if (!wanted) return;
  // Checked after the question, since the visit may have changed while he was typing; a falsy
  // answer ends it with nothing written.
  if (!(await ownVisitAsItStands(repository, appointment.id))) return;
  const asking = { appointment, uid: person.id, name: currentActorName(person, business) };
  const request = materialRequestToMap(buildExtraMaterialRequest(wanted, asking, new Date()));
  // Not awaited, so the message below appears before the server has answered.
  trackPendingWrite([{ path: repository.path('malzemeTalepleri', newId()), set: request }], 'Malzeme talebi');
  showSnackMessage('Talep depoya gönderildi.');
}

/**
 * In milliseconds, so two minutes: quantities read at 10:00:00 still serve at 10:01:59, and at
 * 10:02:00 they are read anew.
 */
const fresh = 120_000;
/**
 * One entry for the whole module. The uid is kept with it so that somebody else who signs in on
 * this phone doesn't get the former user's quantities.
 */
let known: { uid: string; at: number; amounts: DepotStockAmount[] } | undefined;

/** A technician may not read the stock; without an answer he writes the name himself. */
async function loadDepotStockAmounts(uid: string): Promise<DepotStockAmount[]> {
  if (known?.uid === uid && Date.now() - known.at < fresh) return known.amounts;
  try {
    const answer = callFunction('depoMiktarlari', {}, { seconds: 4 });
    const amounts = parseDepotStockAmounts((await within(4, answer)).kalemler);
    known = { uid, at: Date.now(), amounts };
    return amounts;
  } catch (error) {
    console.warn('Depot quantities not read:', error);
    // The failure isn't kept in `known`, so the next question tries the call again.
    return [];
  }
}
