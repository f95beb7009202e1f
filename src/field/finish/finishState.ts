import { type FinishForm, isKept } from '#/field/finish/finishForm';
import {
  type DeliveredLine,
  deliveredLines,
  isUseChanged,
  type JobMaterial,
  type VehicleLine,
  vehicleLines,
} from '#/field/finish/usedMaterial';
import { joinWithVe } from '#/kit/text/phrases';
import { toUpperTr } from '#/kit/text/turkish';
import type { AppointmentRecord } from '#/model/appointment';

/** The form beside what it is about. */
export interface Finish {
  job: AppointmentRecord;
  form: FinishForm;
  material: JobMaterial;
  delivered: readonly DeliveredLine[];
  vehicle: readonly VehicleLine[];
}

interface Surroundings {
  material: JobMaterial;
  uid: string;
  /** The technician has said that he will write what he used. */
  quantitiesWanted: boolean;
}

export const finishOf = (
  job: AppointmentRecord,
  form: FinishForm,
  { material, uid, quantitiesWanted }: Surroundings,
): Finish => ({
  job,
  form,
  material,
  delivered: deliveredLines(material, form.used, !quantitiesWanted),
  vehicle: vehicleLines(material, form.vehicle, uid),
});

const checklistItems = ({ kontrolListesi }: AppointmentRecord) => kontrolListesi?.maddeler ?? [];

export const missingAnswers = ({ job, form }: Finish) =>
  checklistItems(job).filter((item, index) => item.zorunlu && !form.answers[index]?.trim());

const hasQuantityError = ({ delivered, vehicle }: Finish) =>
  [...delivered, ...vehicle].some(({ check }) => check.error);

export const canFinishJob = (finish: Finish) =>
  finish.form.photos.length > 0 &&
  finish.form.photos.every(isKept) &&
  finish.material.unconfirmed.length === 0 &&
  !hasQuantityError(finish) &&
  missingAnswers(finish).length === 0;

/** What stands over the button, and how much is missing. */
export function finishBlockers(finish: Finish): { hint: string; count: number } {
  const missing = missingAnswers(finish);
  const isUnconfirmed = finish.material.unconfirmed.length > 0;
  const isWrong = hasQuantityError(finish);
  const hasPhoto = finish.form.photos.length > 0;
  const count = missing.length + [isUnconfirmed, isWrong, !hasPhoto].filter(Boolean).length;
  return { hint: hint(), count };

  function hint(): string {
    if (isUnconfirmed) return 'Önce depodan teslim aldığın malzemeyi onayla.';
    if (isWrong) return 'Malzeme miktarlarını düzelt (kırmızı yazılı satırlar).';
    if (missing.length === 0) return photoHint(finish.form);
    const first = missing.slice(0, 3).map(({ baslik }) => baslik);
    return `Kontrol listesinde ${missing.length} zorunlu madde eksik: ${first.join(', ')}`;
  }
}

function photoHint({ photos }: FinishForm): string {
  const are = (state: FinishForm['photos'][number]['durum']) => photos.some(({ durum }) => durum === state);
  if (are('yukleniyor')) return 'Fotoğraf yükleniyor…';
  if (are('hata')) {
    return 'İnternet yok gibi; bağlantı gelince fotoğraf kendisi yüklenir. Dokunup hemen yeniden deneyebilir ya da kaldırabilirsin.';
  }
  if (photos.length === 0) return 'Bitirmek için en az 1 fotoğraf gerekli.';
  const forward = 'İş, fotoğraflarıyla son kontrole gider.';
  return are('kuyrukta')
    ? `${forward} İnternet yoksa da bitirebilirsin; fotoğraflar bağlantı gelince kendisi gönderilir.`
    : forward;
}

/** What would be lost by leaving. */
export function unsavedWorkParts({ form, delivered }: Finish): string[] {
  const parts: [string, boolean][] = [
    ['çektiğin fotoğraflar', form.photos.length > 0],
    ['kontrol listesi', Object.values(form.answers).some((answer) => answer.trim() !== '')],
    ['malzeme', form.vehicle.length > 0 || delivered.some(isUseChanged)],
    ['takılan cihaz', form.devices.length > 0],
    ['müşteri imzası', form.signature !== ''],
  ];
  return parts.filter(([, isThere]) => isThere).map(([name]) => name);
}

export function leaveText(parts: readonly string[]): string {
  const lost = joinWithVe(parts);
  return `${toUpperTr(lost.charAt(0))}${lost.slice(1)} kaydedilmez; iş bitmemiş olarak kalır.`;
}
