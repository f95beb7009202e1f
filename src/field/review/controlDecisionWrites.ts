import type { DataRepository } from '#/data/repository';
import type { AppointmentRecord } from '#/model/appointment';
import { controlDecisionFields } from '#/model/appointmentSteps';
import { type SavedSignature, savedSignature } from '#/model/savedSignature';
import type { Write } from '#/model/writes';

export interface ControlDecision {
  /** What the check found missing; nothing approves the work. */
  missing?: readonly string[];
  /** The approver's own; the service form shows it. */
  signature?: SavedSignature | undefined;
  /** Drawn just now: the next approval takes it by itself. */
  keepsSignature?: boolean;
}

export function controlDecisionWrites(
  repository: DataRepository,
  appointment: Pick<AppointmentRecord, 'id' | 'eksikler'>,
  { missing = [], signature, keepsSignature = false }: ControlDecision,
  now: Date,
): Write[] {
  const fields = controlDecisionFields(
    { known: appointment.eksikler, missing, by: repository.actorName, signature: signature?.png },
    now,
  );
  const writes: Write[] = [{ path: repository.path('randevular', appointment.id), update: fields }];
  if (signature && keepsSignature && 'kontrolImza' in fields) {
    const dated = { ...signature, tarih: signature.tarih ?? now };
    writes.push({ path: repository.path('imzalar', signature.id), set: savedSignature.whole(dated) });
  }
  return writes;
}
