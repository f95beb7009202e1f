import { useBusiness } from '#/account/appState';
import { ActionButton } from '#/kit/controls/ActionButton';
import { Card } from '#/kit/frames/Card';
import { StatusNote } from '#/kit/views/StatusNote';
import { isToldOfWork } from '#/notify/isToldOfWork';
import { askNotificationPermission } from '#/notify/notificationPermission';
import { useNotificationPermission } from '#/notify/useNotificationPermission';
import { isPhone } from '#/platform/isPhone';
import styles from './NotificationSettingsCard.module.css';

/** Whether this device tells of anything; `schedule` says what it would tell, and when. */
export function NotificationSettingsCard({ schedule }: { schedule: string }) {
  const state = useNotificationPermission();
  const isTold = isToldOfWork(useBusiness());
  const canSwitchOn = state === 'kapali' || state === 'sorulmadi';
  return (
    <Card>
      <div className={styles.head}>
        <h2 className={styles.title}>Bildirimler</h2>
        {state && (
          <StatusNote tone={state === 'acik' ? 'tamam' : 'hata'}>
            {state === 'acik' ? 'Açık' : 'Kapalı'}
          </StatusNote>
        )}
      </div>
      <p className={styles.text}>
        {!isTold
          ? 'Yeni iş ve haberler bu cihaza bildirim olarak gelmez; uygulamayı açınca görürsün.'
          : state === 'desteklenmiyor'
            ? 'Bu cihaza bildirim gelmez.'
            : schedule}
      </p>
      {canSwitchOn && (
        <>
          <ActionButton variant="contained" onClick={askNotificationPermission}>
            Bildirimleri aç
          </ActionButton>
          {isPhone() && (
            <p className={styles.hint}>Telefonun ayarı açılır; Ortafel için "Bildirimlere izin ver"i aç.</p>
          )}
        </>
      )}
    </Card>
  );
}
