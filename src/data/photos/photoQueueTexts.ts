import type { PhotoUploadTask } from '#/data/photos/photoTask';
import { photoRefusalReason } from '#/data/photos/unsentPhotosQuestion';

/** For the mark on a photo that is still on this phone. */
export function photoUploadStatus(tasks: readonly PhotoUploadTask[], path: string): string | undefined {
  const task = tasks.find(({ storageYolu }) => storageYolu === path);
  if (!task || task.bagsiz) return undefined;
  return task.red > 0 ? 'Gönderilemiyor' : 'Gönderilecek';
}

/** What a finished visit says of its photos; undefined when all have arrived. */
export function pendingPhotosText(
  tasks: readonly PhotoUploadTask[],
  paths: readonly string[],
  isEmployee: boolean,
): { text: string; refused: boolean } | undefined {
  const waiting = tasks.filter(({ storageYolu }) => paths.includes(storageYolu));
  const refused = waiting.filter(({ red }) => red > 0).length;
  const others = waiting.length - refused;
  if (waiting.length === 0) return undefined;
  if (refused === 0)
    return { text: `${others} fotoğraf gönderilecek; internet gelince kendisi gider.`, refused: false };
  const text = others
    ? `${others} fotoğraf gönderilecek; ${refused} fotoğraf gönderilemiyor (yetki yok).`
    : `${refused} fotoğraf gönderilemiyor: ${photoRefusalReason(isEmployee)}.`;
  return { text, refused: true };
}
