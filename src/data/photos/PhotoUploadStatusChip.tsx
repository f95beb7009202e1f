import { photoQueue } from '#/data/photos/photoQueue';
import { photoUploadStatus } from '#/data/photos/photoQueueTexts';
import { useSharedValue } from '#/kit/sharedValue';
import { StatusNote } from '#/kit/views/StatusNote';

/** Nothing once the photo has arrived. */
export function PhotoUploadStatusChip({ path }: { path: string }) {
  const status = photoUploadStatus(useSharedValue(photoQueue.tasks), path);
  return status && <StatusNote tone="uyari">{status}</StatusNote>;
}
