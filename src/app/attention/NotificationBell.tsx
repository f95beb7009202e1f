/*
 * Shows a bell with the number of unseen attention lines and opens the panel that lists them. The
 * panel's code is loaded on the first tap. What the person chooses there comes back as an action
 * and is run here, after the panel has closed.
 */
import { useRef } from 'react';
import { useAttention } from '#/app/attention/attention';
import { useIsWideLayout } from '#/kit/useIsWideLayout';
import IconBellRinging from '~icons/ic/outline-notifications-active';
import IconBell from '~icons/ic/outline-notifications-none';
import styles from './NotificationBell.module.css';

/** How much has come up since the person last looked; a tap shows all of it. */
export function NotificationBell() {
  const { cards = [], seen, markSeen } = useAttention();
  const isWide = useIsWideLayout();
  const button = useRef<HTMLButtonElement>(null);
  const keys = cards.flatMap(({ lines }) => lines.map((line) => line.key));
  // While the seen keys are not yet known the count is 0, so the badge doesn't flash up with
  // everything as new. With five keys of which three are seen, it reads 2.
  const newCount = seen ? keys.filter((key) => !seen.has(key)).length : 0;
  const Picture = newCount > 0 ? IconBellRinging : IconBell;

  async function openNotificationsPanel() {
    // Measured at the tap, before the import is waited for. Without a rectangle, as on a narrow
    // layout, the panel opens as a sheet.
    const below = isWide ? button.current?.getBoundingClientRect() : undefined;
    const { showNotificationsPanel } = await import('#/app/attention/NotificationsPanel');
    const action = await showNotificationsPanel({ seen, markSeen, below });
    // Closing the panel without a choice gives no action, hence the optional call.
    await action?.();
  }

  return (
    <button
      ref={button}
      type="button"
      className={styles.bell}
      title="Bildirimler"
      aria-label={newCount > 0 ? `Bildirimler, ${newCount} yeni` : 'Bildirimler'}
      onClick={openNotificationsPanel}
    >
      <Picture aria-hidden />
      {newCount > 0 && <span className={styles.badge}>{newCount > 99 ? '99+' : newCount}</span>}
    </button>
  );
}
