import Button from '@mui/material/Button';
import { useEffect, useState } from 'react';
import { ActionButton } from '#/kit/controls/ActionButton';
import { OptionRow } from '#/kit/controls/OptionRow';
import { pickTime } from '#/kit/dialogs/pickTime';
import { showSnackMessage } from '#/kit/dialogs/showSnackMessage';
import { Card } from '#/kit/frames/Card';
import { formatMinutesSeconds } from '#/kit/text/durations';
import {
  type CallTrackingSettings,
  loadCallTrackingSettings,
  phonePermissionGranted,
  requestCallTrackingPermission,
  saveCallTrackingSettings,
} from '#/platform/callTracking';
import { onForeground } from '#/platform/lifecycle';
import { hasOwnPlugin } from '#/platform/ownPlugin';
import { openAppSettings } from '#/platform/permissions';
import styles from './CallTrackingSettingsCard.module.css';

/** On phones that can watch calls: whether to ask after one, and between which hours. */
export function CallTrackingSettingsCard() {
  const [settings, setSettings] = useState<CallTrackingSettings & { isPermitted: boolean }>();

  async function load() {
    setSettings({ ...(await loadCallTrackingSettings()), isPermitted: await phonePermissionGranted() });
  }
  useEffect(() => {
    if (!hasOwnPlugin()) return;
    void load();
    // The permission may have been given in the phone's settings.
    return onForeground(load);
  }, []);
  if (!settings) return null;

  const { enabled, start, end, isPermitted } = settings;
  function change(changes: Partial<CallTrackingSettings>) {
    const changed = { enabled, start, end, ...changes };
    setSettings({ ...changed, isPermitted });
    return saveCallTrackingSettings(changed);
  }
  async function chooseHour(which: 'start' | 'end') {
    const minutes = which === 'start' ? start : end;
    const chosen = await pickTime(
      { hour: Math.trunc(minutes / 60), minute: minutes % 60 },
      which === 'start' ? 'Mesai başlangıcı' : 'Mesai bitişi',
    );
    if (chosen) await change({ [which]: chosen.hour * 60 + chosen.minute });
  }
  async function askPermission() {
    if (!(await requestCallTrackingPermission())) {
      showSnackMessage('İzin verilmedi. Telefon ayarlarından "Telefon" iznini açabilirsin.');
      await openAppSettings();
    }
    await load();
    await saveCallTrackingSettings({ enabled, start, end });
  }

  return (
    <Card>
      <OptionRow
        kind="switch"
        label="Arama takibi"
        detail={'Görüşme bitince "Arayan müşteri miydi?" diye sorar.'}
        on={enabled}
        onChanged={(on) => change({ enabled: on })}
      />
      {enabled && (
        <>
          <div className={styles.hours}>
            <Button variant="outlined" onClick={() => chooseHour('start')}>
              Başlangıç {formatMinutesSeconds(start)}
            </Button>
            <Button variant="outlined" onClick={() => chooseHour('end')}>
              Bitiş {formatMinutesSeconds(end)}
            </Button>
          </div>
          <p className={styles.text}>
            Yalnız bu saatler arasında sorar. Numara okunmaz, görüşme kaydedilmez.
          </p>
          {!isPermitted && (
            <ActionButton variant="contained" onClick={askPermission}>
              Telefon iznini ver
            </ActionButton>
          )}
          <p className={styles.text}>
            Xiaomi, Oppo gibi telefonlarda: Ayarlar &gt; Uygulamalar &gt; Ortafel &gt; Pil tasarrufu &gt;
            "Kısıtlama yok" seçilmezse bildirim gelmeyebilir.
          </p>
        </>
      )}
    </Card>
  );
}
