import { hasOwnPlugin, ownPlugin } from '#/platform/ownPlugin';
import { checkPermission, requestPermission } from '#/platform/permissions';
import { readPreference, writePreference } from '#/platform/preferences';

/** After a phone call the Android side asks whether it was a customer, during these hours. */
export interface CallTrackingSettings {
  enabled: boolean;
  /** Minutes after midnight. The end may lie before the start: then the hours pass midnight. */
  start: number;
  end: number;
}

export async function loadCallTrackingSettings(): Promise<CallTrackingSettings> {
  return {
    enabled: await readPreference('aramaAcik', true),
    start: await readPreference('mesaiBas', 480),
    end: await readPreference('mesaiBit', 1260),
  };
}

export async function saveCallTrackingSettings({ enabled, start, end }: CallTrackingSettings): Promise<void> {
  await writePreference('aramaAcik', enabled);
  await writePreference('mesaiBas', start);
  await writePreference('mesaiBit', end);
  await configureCallTracking(true);
}

export const phonePermissionGranted = async () => (await checkPermission('phone')) === 'granted';

export async function requestCallTrackingPermission(): Promise<boolean> {
  // The question after a call comes as a notification.
  await requestPermission('notifications');
  return (await requestPermission('phone')) === 'granted';
}

/** Tells the Android side what to do from now on; `allowed` is false before somebody signs out. */
export async function configureCallTracking(allowed: boolean): Promise<void> {
  if (!hasOwnPlugin()) return;
  const { enabled, start, end } = await loadCallTrackingSettings();
  const acik = allowed && enabled && (await phonePermissionGranted());
  try {
    await ownPlugin.ayarla({ acik, bas: start, bit: end });
  } catch (error) {
    console.warn('Arama takibi ayarlanamadı:', error);
  }
}

let listening = false;

/** Hands over the screens that the Android side wants opened: the waiting one, and each one from now on. */
export async function listenForCallTrackingRoutes(openTarget: (target: string) => void): Promise<void> {
  if (!hasOwnPlugin()) return;
  const open = ({ hedef }: { hedef?: string }) => {
    if (typeof hedef === 'string') openTarget(hedef);
  };
  // Homes come and go with sign-ins; a second listener would open everything twice.
  if (!listening) await ownPlugin.addListener('rota', open);
  listening = true;
  open(await ownPlugin.rota());
}
