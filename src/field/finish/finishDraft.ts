import { emptyFinishForm, type FinishForm, type FinishPhoto } from '#/field/finish/finishForm';
import { isMap } from '#/model/record';
import { finishDraftFolder } from '#/platform/files';
import { readKeptText, removeKeptText, writeKeptText } from '#/platform/keptTexts';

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
  let isReadable = true;
  return {
    async read() {
      void forgetOldPhotos().catch(() => {});
      const stored = await readKeptText(key).catch(() => null);
      isReadable = stored !== null;
      return draftFromText(stored ?? '');
    },
    // What couldn't be read is never overwritten.
    save: async (form) => (isReadable ? quietly(writeKeptText(key, JSON.stringify(form))) : undefined),
    keepPhoto: (photo, bytes) => quietly(finishDraftFolder.writeAtomic(fileOf(photo), bytes)),
    readPhoto: (photo) => finishDraftFolder.read(fileOf(photo)).catch(() => null),
    dropPhoto,
    async drop(photos) {
      await Promise.all([quietly(removeKeptText(key)), ...photos.map(dropPhoto)]);
    },
  };
}

const longestWait = 60 * 24 * 3_600_000;

/** Of jobs that were taken away half finished: later than this, no technician finds them in his list. */
async function forgetOldPhotos(): Promise<void> {
  const oldest = Date.now() - longestWait;
  // A photo's id is its moment.
  const isOld = (name: string) => Number.parseInt(name, 36) / 1000 < oldest;
  await Promise.all((await finishDraftFolder.list()).filter(isOld).map(finishDraftFolder.delete));
}

function draftFromText(stored: string): FinishForm {
  try {
    const map: unknown = JSON.parse(stored || '{}');
    return isMap(map) ? { ...emptyFinishForm, ...map } : emptyFinishForm;
  } catch {
    return emptyFinishForm;
  }
}
