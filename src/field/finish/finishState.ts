import type { FinishForm } from '#/field/finish/finishForm';
import {
  type DeliveredLine,
  deliveredLines,
  isUseChanged,
  type JobMaterial,
  type VehicleLine,
  vehicleLines,
} from '#/field/finish/usedMaterial';
import { isNotBlank } from '#/kit/text/phrases';
import type { AppointmentRecord } from '#/model/appointment';
import { type ChecklistAnswer, questionKeys } from '#/model/checklist';

/**
 * A photo waits in the phone's queue, which brings it to the office whatever happens. One that the phone couldn't keep
 * has to arrive while the page is open.
 */
export type PhotoState = 'kuyrukta' | 'yuklendi' | 'yukleniyor' | 'hata';

/** The form beside what it is about. */
export interface Finish {
  job: AppointmentRecord;
  form: FinishForm;
  /** Of each photo of the form. */
  photoStates: readonly PhotoState[];
  material: JobMaterial;
  delivered: readonly DeliveredLine[];
  vehicle: readonly VehicleLine[];
}

interface Surroundings {
  photoStates: readonly PhotoState[];
  material: JobMaterial;
  uid: string;
  /** The technician has said that he will write what he used. */
  quantitiesWanted: boolean;
}

export const finishOf = (
  job: AppointmentRecord,
  form: FinishForm,
  { photoStates, material, uid, quantitiesWanted }: Surroundings,
): Finish => ({
  job,
  form,
  photoStates,
  material,
  delivered: deliveredLines(material, form.used, !quantitiesWanted),
  vehicle: vehicleLines(material, form.vehicle, uid),
});

/** The list as it is now, with what was answered to each of its questions. */
export function checklistAnswers({ job, form }: Pick<Finish, 'job' | 'form'>): ChecklistAnswer[] {
  const items = job.kontrolListesi?.maddeler ?? [];
  const keys = questionKeys(items);
  return items.map((item, index) => ({ ...item, deger: form.answers[keys[index]!] ?? '' }));
}

const missingAnswers = (finish: Finish) =>
  checklistAnswers(finish).filter(({ zorunlu, deger }) => zorunlu && !deger.trim());

const hasQuantityError = ({ delivered, vehicle }: Finish) =>
  [...delivered, ...vehicle].some(({ check }) => check.error);

export const canFinishJob = (finish: Finish) =>
  finish.photoStates.length > 0 &&
  finish.photoStates.every((state) => state === 'kuyrukta' || state === 'yuklendi') &&
  finish.material.unconfirmed.length === 0 &&
  !hasQuantityError(finish) &&
  missingAnswers(finish).length === 0;

/** Where on the page something is missing; its rows are marked with it. */
export type MissingPart = 'teslim' | 'miktar' | 'liste' | 'foto';

interface Blockers {
  /** What stands over the button. */
  hint: string;
  /** What the hint speaks of. */
  part: MissingPart | undefined;
  /** How much is missing in all. */
  count: number;
}

export function finishBlockers(finish: Finish): Blockers {
  const missing = missingAnswers(finish);
  const isUnconfirmed = finish.material.unconfirmed.length > 0;
  const isWrong = hasQuantityError(finish);
  const hasPhoto = finish.photoStates.length > 0;
  const count = missing.length + [isUnconfirmed, isWrong, !hasPhoto].filter(Boolean).length;
  const part = isUnconfirmed
    ? 'teslim'
    : isWrong
      ? 'miktar'
      : missing.length > 0
        ? 'liste'
        : hasPhoto
          ? undefined
          : 'foto';
  return { hint: hint(), part, count };

  function hint(): string {
    if (part === 'teslim') return 'Önce depodan teslim aldığın malzemeyi onayla.';
    if (part === 'miktar') return 'Malzeme miktarlarını düzelt (kırmızı yazılı satırlar).';
    if (part !== 'liste') return photoHint(finish.photoStates);
    const first = missing.slice(0, 3).map(({ baslik }) => baslik);
    return `Kontrol listesinde ${missing.length} zorunlu madde eksik: ${first.join(', ')}`;
  }
}

function photoHint(states: readonly PhotoState[]): string {
  if (states.includes('yukleniyor')) return 'Fotoğraf yükleniyor…';
  if (states.includes('hata')) {
    return 'İnternet yok gibi; bağlantı gelince fotoğraf kendisi yüklenir. Dokunup hemen yeniden deneyebilir ya da kaldırabilirsin.';
  }
  if (states.length === 0) return 'Bitirmek için en az 1 fotoğraf gerekli.';
  const forward = 'İş, fotoğraflarıyla son kontrole gider.';
  return states.includes('kuyrukta')
    ? `${forward} İnternet yoksa da bitirebilirsin; fotoğraflar bağlantı gelince kendisi gönderilir.`
    : forward;
}

/** He has entered something that the phone keeps when he leaves. */
export const isFinishBegun = ({ form, delivered }: Finish) =>
  form.photos.length > 0 ||
  Object.values(form.answers).some(isNotBlank) ||
  form.vehicle.length > 0 ||
  delivered.some(isUseChanged) ||
  form.devices.length > 0 ||
  form.signature !== '';
