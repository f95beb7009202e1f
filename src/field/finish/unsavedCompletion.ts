import type { ConfirmedList } from '#/data/query';
import { installedDevice } from '#/field/finish/installedDevice';
import type { AppointmentRecord } from '#/model/appointment';
import { checklistAnswer } from '#/model/checklist';
import type { JobPhoto } from '#/model/jobPhoto';
import { materialLines } from '#/model/materialLine';
import { Field, isMap, listOf, mapOf, oneOf, type PartValue, part, text, texts, truth } from '#/model/record';

const latestMoment = 8.64e15;
/** The phone keeps moments as milliseconds. */
const moment = new Field<Date>(
  (stored) =>
    new Date(Number.isInteger(stored) && Math.abs(stored as number) <= latestMoment ? (stored as number) : 0),
  (date) => date.getTime(),
);

const storedPhotos = listOf(part({ id: text, yol: text, tarih: moment }));
/** All taken when the work was done. */
const photos = new Field<JobPhoto[]>(
  (stored, now, document) =>
    storedPhotos
      .read(stored, now, document)
      .filter(({ yol }) => yol !== '')
      .map((photo) => ({ ...photo, tur: 'sonra' })),
  storedPhotos.write,
);

/**
 * A finished job as the phone keeps it until the server has it: photos, signature, answers and material are taken
 * once, at the customer's.
 */
export const unsavedCompletion = part({
  randevuId: text,
  musteriId: text,
  tarih: moment,
  /** Former versions kept only when he finished. */
  baslama: new Field(
    (stored, now, document) => moment.read(stored ?? document.tarih, now, document),
    moment.write,
  ),
  musteriAd: text,
  isAdi: text,
  /** Refused when the office cancelled the job meanwhile or gave it to somebody else. */
  durum: oneOf(['gonderiliyor', 'reddedildi'], 'gonderiliyor'),
  fotolar: photos,
  /** PNG in Base64. */
  imza: text,
  imzaAd: text,
  kontrol: listOf(checklistAnswer),
  /** What was used of each delivery, by its request. */
  kullanim: mapOf(materialLines),
  arac: materialLines,
  /** Whose stock the vehicle's material leaves. */
  aracTasiyici: text,
  teklifId: text,
  cihazlar: new Field((stored, now, document) =>
    texts.read(stored, now, document).filter((one) => one !== ''),
  ),
  /** The devices of `cihazlar` as typed, for the customer's card: refused with the job, they are sent with it again. */
  cihazKayitlari: listOf(installedDevice),
  /** The office has been told of the photos. */
  kanitGonderildi: truth.leftOutWhenEmpty,
});
export type UnsavedCompletion = Readonly<PartValue<typeof unsavedCompletion>>;

export const unsavedCompletionsKey = (uid: string) => `kaydedilemeyenBitis.${uid}`;

export const unsavedCompletionText = (one: UnsavedCompletion) => JSON.stringify(unsavedCompletion.write(one));

/** Null when the text is damaged. */
export function readUnsavedCompletion(stored: string): UnsavedCompletion | null {
  try {
    const map: unknown = JSON.parse(stored);
    const completion = isMap(map) ? unsavedCompletion.read(map, new Date(), map) : null;
    return completion?.randevuId ? completion : null;
  } catch {
    return null;
  }
}

/**
 * What the technician's jobs say about the kept ones: a finished job is no longer kept, one that isn't his or still
 * stands open was refused. Judged only by a list that the server has confirmed, and never while the phone itself
 * still has changes of the job to send: those make it look finished before it is.
 */
export function reconcileUnsavedCompletions(
  completions: readonly UnsavedCompletion[],
  jobs: ConfirmedList<AppointmentRecord>,
  beingSent: ReadonlySet<string>,
): readonly UnsavedCompletion[] {
  const awaitsAnswer = ({ randevuId, durum }: UnsavedCompletion) =>
    durum === 'reddedildi' || beingSent.has(randevuId) || jobs.pending.has(randevuId);
  if (!jobs.confirmed || completions.every(awaitsAnswer)) return completions;
  return completions.flatMap((one) => {
    if (awaitsAnswer(one)) return one;
    const isSaved = jobs.records.find(({ id }) => id === one.randevuId)?.durum === 'tamam';
    return isSaved ? [] : { ...one, durum: 'reddedildi' as const };
  });
}
