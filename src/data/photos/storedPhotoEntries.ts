import { type JobPhoto, jobPhoto } from '#/model/jobPhoto';
import { isMap } from '#/model/record';

/**
 * What has to leave a job's stored list with a photo: only equal entries do, and the same photo may stand there
 * once more, written by another phone with another date.
 */
export function storedPhotoEntries(stored: unknown, photo: JobPhoto): unknown[] {
  const others = Array.isArray(stored) && photo.yol ? stored : [];
  return [jobPhoto.write(photo), ...others.filter((entry) => isMap(entry) && entry.yol === photo.yol)];
}
