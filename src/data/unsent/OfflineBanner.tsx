/*
 * Shows a pill with an icon and a sentence about unsent work. `pendingChangesWatch` decides when
 * it may appear, `unsentWorkText` what it says.
 */
import { useEffect } from 'react';
import { pendingChangesWatch, useUnsentWork } from '#/data/unsent/unsentWork';
import { hasPendingChanges, unsentWorkText } from '#/data/unsent/unsentWorkText';
import { useSharedValue } from '#/kit/sharedValue';
import IconOffline from '~icons/ic/outline-cloud-off';
import IconUpload from '~icons/ic/outline-cloud-upload';
import IconRefused from '~icons/ic/outline-lock';
import styles from './OfflineBanner.module.css';

const icons = { offline: IconOffline, upload: IconUpload, refused: IconRefused };

/** Lies over every page while work is still on this phone. `isHeldBack`: the account is closed, not the connection. */
export function OfflineBanner({ isHeldBack }: { isHeldBack: boolean }) {
  // `start` returns its own ending, which React runs as the cleanup: the timers stop when the
  // banner goes.
  useEffect(() => pendingChangesWatch.start(), []);
  const shown = useSharedValue(pendingChangesWatch.shown);
  const work = useUnsentWork();
  const { icon, text } = unsentWorkText(work, isHeldBack);
  const Icon = icons[icon];
  // The element with the role stays even without a pill, since screen readers announce changes
  // within a status region that is already there.
  return (
    <div className={styles.place} role="status">
      {shown && hasPendingChanges(work) && (
        <p className={styles.pill}>
          <Icon width={16} height={16} aria-hidden />
          {text}
        </p>
      )}
    </div>
  );
}
