import { useBusiness } from '#/account/appState';
import { ActionButton } from '#/kit/controls/ActionButton';
import { isToldOfWork } from '#/notify/isToldOfWork';
import { askNotificationPermission } from '#/notify/notificationPermission';
import { useNotificationPermission } from '#/notify/useNotificationPermission';
import IconOff from '~icons/ic/outline-notifications-off';
import styles from './NotificationsOffBanner.module.css';

/** For people whose work comes by notification: says that none arrive here. */
export function NotificationsOffBanner() {
  const isTold = isToldOfWork(useBusiness());
  const state = useNotificationPermission();
  if (!isTold || state !== 'kapali') return null;
  return (
    <div className={styles.banner}>
      <IconOff className={styles.icon} aria-hidden />
      <span className={styles.text}>Bildirimler kapalı; yeni iş gelince haber alamazsın.</span>
      <ActionButton variant="contained" size="small" onClick={askNotificationPermission}>
        Aç
      </ActionButton>
    </div>
  );
}
