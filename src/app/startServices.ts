import { loadDeviceIdentity } from '#/account/deviceIdentity';
import { beforeSignOut } from '#/account/signOut';
import { pendingHomeTarget } from '#/kit/pages/pendingHomeTarget';
import { configureCallTracking } from '#/platform/callTracking';
import { cancelAllNotifications, initNotifications } from '#/platform/notifications';

/**
 * What every later step relies on, started once behind the first picture. Nothing of it may keep somebody from
 * signing in: a failure costs the notices, not the application.
 */
export async function startServices(): Promise<void> {
  beforeSignOut.push(
    { step: cancelAllNotifications, seconds: 3 },
    { step: () => configureCallTracking(false), seconds: 3 },
  );
  try {
    await initNotifications((payload) => pendingHomeTarget.set(payload || undefined));
  } catch (error) {
    console.error('Bildirimler başlatılamadı: ', error);
  }
  await loadDeviceIdentity();
}
