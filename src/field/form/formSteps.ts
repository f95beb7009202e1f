import type { FormStep } from '#/field/form/FormStepRow';
import type { AppointmentRecord } from '#/model/appointment';
import type { JobRecord } from '#/model/job';

export interface FormState {
  job: JobRecord;
  /** In a team the form leaves the house only after the last check, and the customer's signature is optional. */
  isTeam: boolean;
  /** Undefined until it is known; null when there is none (any more). */
  visit: AppointmentRecord | null | undefined;
  visitFailed: boolean;
}

/** Why the customer can't have the form yet; undefined when he can. */
export function sendRefusal({ job, isTeam, visit, visitFailed }: FormState): string | undefined {
  if (job.iptal) return 'İş iptal edildi; form müşteriye gönderilmez.';
  if (!isTeam || !job.randevuId || visit === null || visit?.kontrol === 'tamam') return undefined;
  return visitFailed && !visit
    ? 'Son kontrol durumu okunamadı; internet bağlantını kontrol et.'
    : 'Kontrol onayından (yetkili imzası) sonra gönderilir.';
}

export type FormAction = Exclude<FormStep, 'bitti'>;

export function formSteps(state: FormState, { sent, canClose }: { sent: boolean; canClose: boolean }) {
  const { job, isTeam } = state;
  const isUnsigned = !job.iptal && !job.imza;
  const offered: FormAction[] = [
    ...(isUnsigned ? ['imzalat' as const] : []),
    ...(job.iptal ? [] : ['gonder' as const]),
    ...(canClose ? ['kapat' as const] : []),
  ];
  const afterSending: FormStep = canClose ? 'kapat' : 'bitti';
  const current: FormStep =
    isUnsigned && !isTeam ? 'imzalat' : !sent && !sendRefusal(state) ? 'gonder' : afterSending;
  return { offered, current };
}
