import { useCurrentUser } from '#/account/appState';
import { photoQueue } from '#/data/photos/photoQueue';
import { pendingPhotosText } from '#/data/photos/photoQueueTexts';
import { useSharedValue } from '#/kit/sharedValue';
import { isEmployeeUser } from '#/model/user';
import IconCloudUpload from '~icons/ic/outline-cloud-upload';
import IconLock from '~icons/ic/outline-lock';
import styles from './PendingPhotosBanner.module.css';

/** How many of a finished visit's photos are still on this phone. */
export function PendingPhotosBanner({ paths }: { paths: readonly string[] }) {
  const isEmployee = isEmployeeUser(useCurrentUser());
  const pending = pendingPhotosText(useSharedValue(photoQueue.tasks), paths, isEmployee);
  if (!pending) return null;
  const Picture = pending.refused ? IconLock : IconCloudUpload;
  return (
    <div className={styles.banner}>
      <Picture className={styles.icon} aria-hidden />
      {pending.text}
    </div>
  );
}
