import { momentAt } from '#/kit/text/calendar';
import { Field, isMap, listOf, type PartValue, part, text, truth } from '#/model/record';
import { parsed } from '#/platform/preferences';

const undated = momentAt(2026, 1, 1);
const lastMoment = 8.64e15;

/** The phone keeps moments as milliseconds. */
const momentOrNull = new Field<Date | null>(
  (stored) =>
    Number.isInteger(stored) && Math.abs(stored as number) <= lastMoment ? new Date(stored as number) : null,
  (moment) => moment?.getTime(),
);
const moment = new Field<Date>(
  (stored, now, document) => momentOrNull.read(stored, now, document) ?? undated,
  (value) => value.getTime(),
);
const times = new Field((stored) => (Number.isInteger(stored) ? Math.max(0, stored as number) : 0));

/** A photo that waits on the phone until the file store has it. */
const photoUploadTask = part({
  storageYolu: text,
  /** Its copy in the queue's folder. */
  yerelDosya: text,
  eklenme: moment,
  /** Only this person's sign-in sends it. */
  kullanici: text,
  /** Failed tries. */
  deneme: times,
  /** Refusals in a row; another kind of failure begins anew. */
  red: times,
  /** Its record isn't saved yet: it isn't sent, and goes at the next start. */
  bagsiz: truth.leftOutWhenEmpty,
  ilkRed: momentOrNull,
});
export type PhotoUploadTask = Readonly<PartValue<typeof photoUploadTask>>;

/** A photo that was given up. */
const lostPhoto = part({
  storageYolu: text,
  eklenme: moment,
  dusme: moment,
  kullanici: text,
  /** The file store refused it for 30 days; otherwise its file had vanished. */
  red: truth.leftOutWhenEmpty,
});
export type LostPhoto = Readonly<PartValue<typeof lostPhoto>>;

const storedQueue = part({ kalemler: listOf(photoUploadTask), kayiplar: listOf(lostPhoto) });

export interface PhotoQueueContent {
  tasks: readonly PhotoUploadTask[];
  lost: readonly LostPhoto[];
}

export const photoQueueText = ({ tasks, lost }: PhotoQueueContent): string =>
  JSON.stringify(storedQueue.write({ kalemler: [...tasks], kayiplar: [...lost] }));

/** Null when the text is damaged. A photo that stands there twice counts once. */
export function readPhotoQueueText(stored: string): PhotoQueueContent | null {
  const content = parsed(stored);
  if (!isMap(content) || !Array.isArray(content.kalemler)) return null;
  const { kalemler, kayiplar } = storedQueue.read(content, new Date(), {});
  const paths = new Set<string>();
  const tasks = kalemler.filter(({ storageYolu, yerelDosya }) => {
    if (!storageYolu || !yerelDosya || paths.has(storageYolu)) return false;
    paths.add(storageYolu);
    return true;
  });
  return { tasks, lost: kayiplar.filter(({ storageYolu }) => storageYolu) };
}

/** Cut to what every phone takes as a file's name. */
export const queuedPhotoFileName = (path: string, microseconds: number) =>
  `${microseconds}_${path.replace(/[^A-Za-z0-9._-]/g, '_').slice(-150)}`;

const second = 1000;
const hour = 3600 * second;
const day = 24 * hour;

/** 15 seconds after the first failure, then twice as long each time, at most ten minutes. */
export const photoRetryDelay = (failures: number) =>
  failures < 1 ? 0 : Math.min(15 * 2 ** Math.min(failures - 1, 6), 600) * second;

/** A refusal rarely ends within minutes: somebody has to give the person his right back. */
export const waitAfter = (failed: PhotoUploadTask) => (failed.red ? hour : photoRetryDelay(failed.deneme));

export const nextAttempt = (task: PhotoUploadTask, now: Date, refused: boolean): PhotoUploadTask => ({
  ...task,
  deneme: task.deneme + 1,
  red: refused ? task.red + 1 : 0,
  ilkRed: task.ilkRed ?? (refused ? now : null),
});

export const isLongRefused = ({ red, ilkRed }: PhotoUploadTask, now: Date) =>
  red > 0 && ilkRed !== null && now.getTime() - ilkRed.getTime() >= 30 * day;
