import { loadDeviceIdentity } from '#/account/deviceIdentity';
import { closedPhases, type SessionPhase } from '#/account/sessionPhase';
import { beforeSignOut } from '#/account/signOut';
import { followDatabase } from '#/app/followDatabase';
import { gate } from '#/app/gate/followSignIn';
import { askForTap } from '#/kit/outside/askForTap';
import { pendingHomeTarget } from '#/kit/pages/pendingHomeTarget';
import { configureCallTracking } from '#/platform/callTracking';
import { isPhone } from '#/platform/isPhone';
import { cancelAllNotifications, initNotifications } from '#/platform/notifications';
import { askForFreshTaps } from '#/platform/onTap';

/**
 * What every later step relies on, started once behind the first picture. Nothing of it may keep somebody from
 * signing in: a failure costs the notices, not the application.
 */
export async function startServices(): Promise<void> {
  if (isPhone()) gate.view.subscribe(endPushWithoutRight);
  else followDatabase();
  askForFreshTaps(askForTap);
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

let phaseBefore: SessionPhase | undefined;

/**
 * Whoever is turned away, or whose session ended by itself, hears nothing more of the business on this phone, and isn't
 * asked about its customers. Should his home open again, it asks for both anew.
 */
async function endPushWithoutRight({ phase, uid }: { phase: SessionPhase; uid: string | null }) {
  const isNew = phase !== phaseBefore;
  phaseBefore = phase;
  if (!isNew || (phase !== 'giris' && !closedPhases.includes(phase))) return;
  void configureCallTracking(false);
  const { unregisterPushToken } = await import('#/notify/pushMessages');
  await unregisterPushToken(uid);
}
