import { emptyFinishForm, type FinishForm, type FinishPhoto } from '#/field/finish/finishForm';
import { isMap } from '#/model/record';
import { finishDraftFolder } from '#/platform/files';
import { readPreference, removePreference, writePreference } from '#/platform/preferences';

/**
 * What was typed, drawn and photographed at the customer's stays on the phone until the job is finished: a battery
 * dies, and an application in the background is closed without a word.
 */
export interface FinishDraft {
  read(): Promise<FinishForm>;
  save(form: FinishForm): Promise<void>;
  keepPhoto(photo: FinishPhoto, bytes: Uint8Array): Promise<void>;
  readPhoto(photo: FinishPhoto): Promise<Uint8Array<ArrayBuffer> | null>;
  dropPhoto(photo: FinishPhoto): Promise<void>;
  drop(photos: readonly FinishPhoto[]): Promise<void>;
}

/** Each person who uses the phone has his own. */
export function finishDraftOf(uid: string, appointmentId: string): FinishDraft {
  const key = `bitisTaslagi.${uid}.${appointmentId}`;
  const fileOf = ({ id }: FinishPhoto) => `${id}.jpg`;
  const quietly = (work: Promise<void>) =>
    work.catch((error) => console.error('Yarım kalan iş saklanamadı: ', error));
  const dropPhoto = (photo: FinishPhoto) => quietly(finishDraftFolder.delete(fileOf(photo)));
  return {
    read: async () => draftFromText(await readPreference(key, '').catch(() => '')),
    save: (form) => quietly(writePreference(key, JSON.stringify(form))),
    keepPhoto: (photo, bytes) => quietly(finishDraftFolder.writeAtomic(fileOf(photo), bytes)),
    readPhoto: (photo) => finishDraftFolder.read(fileOf(photo)).catch(() => null),
    dropPhoto,
    async drop(photos) {
      await Promise.all([quietly(removePreference(key)), ...photos.map(dropPhoto)]);
    },
  };
}

function draftFromText(stored: string): FinishForm {
  try {
    const map: unknown = JSON.parse(stored || '{}');
    return isMap(map) ? { ...emptyFinishForm, ...map } : emptyFinishForm;
  } catch {
    return emptyFinishForm;
  }
}
