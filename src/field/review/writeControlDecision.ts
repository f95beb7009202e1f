import { trackPendingWrite } from '#/data/pendingWrites';
import type { DataRepository } from '#/data/repository';
import { type ControlDecision, controlDecisionWrites } from '#/field/review/controlDecisionWrites';
import type { AppointmentRecord } from '#/model/appointment';

/** Takes the appointment as it is at this moment: items that were closed meanwhile stay closed. */
export function writeControlDecision(
  repository: DataRepository,
  appointment: Pick<AppointmentRecord, 'id' | 'eksikler'>,
  decision: ControlDecision = {},
): void {
  const writes = controlDecisionWrites(repository, appointment, decision, new Date());
  trackPendingWrite(writes, 'Kontrol kararı', 'bu işe bu arada karar verilmiş');
}
