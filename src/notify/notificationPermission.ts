import { showSnackMessage } from '#/kit/dialogs/showSnackMessage';
import { sharedValue } from '#/kit/sharedValue';
import { isPhone } from '#/platform/isPhone';
import { onForeground } from '#/platform/lifecycle';
import { checkPermission, openAppSettings, requestPermission } from '#/platform/permissions';
import { readPreference, writePreference } from '#/platform/preferences';

/** On, off, our own question not put yet, or no notifications on this device at all. */
export type NotificationPermissionState = 'acik' | 'kapali' | 'sorulmadi' | 'desteklenmiyor';

/** Undefined until it has been read. */
export const notificationPermissionState = sharedValue<NotificationPermissionState | undefined>(undefined);

const asked = 'bildirimIzniSoruldu';
let watching = false;

export async function refreshNotificationPermissionState(): Promise<NotificationPermissionState> {
  if (!watching) {
    watching = true;
    // Somebody may come back from the phone's settings.
    onForeground(() => void refreshNotificationPermissionState());
  }
  const state = await permissionDisplayState();
  notificationPermissionState.set(state);
  return state;
}

async function permissionDisplayState(): Promise<NotificationPermissionState> {
  const permission = await readPermission();
  if (permission === null) return 'desteklenmiyor';
  if (permission === 'granted') return 'acik';
  return (await readPreference(asked, false)) ? 'kapali' : 'sorulmadi';
}

async function readPermission() {
  try {
    return await checkPermission('notifications');
  } catch (error) {
    console.warn('Bildirim izni okunamadı:', error);
    return null;
  }
}

/** Our own question was answered, with yes or no: it never comes again. */
export async function markNotificationsAsked(): Promise<void> {
  await writePreference(asked, true);
  await refreshNotificationPermissionState();
}

/** Lets the system ask. True when notifications are allowed now. */
export async function requestNotificationPermission(): Promise<boolean> {
  await writePreference(asked, true);
  let granted = false;
  try {
    granted = (await requestPermission('notifications')) === 'granted';
  } catch (error) {
    console.warn('Bildirim izni istenemedi:', error);
  }
  await refreshNotificationPermissionState();
  return granted;
}

/** Behind every button that switches notifications on. Once refused, only the settings help. */
export async function askNotificationPermission(): Promise<boolean> {
  if (!isPhone()) return askBrowser();
  const state = await refreshNotificationPermissionState();
  if (state === 'sorulmadi') return requestNotificationPermission();
  if (state === 'kapali') {
    await openAppSettings().catch((error) => console.warn('Ayarlar açılamadı:', error));
  }
  return state === 'acik';
}

async function askBrowser(): Promise<boolean> {
  const granted = await requestNotificationPermission();
  showSnackMessage(
    granted
      ? 'Bildirimler açıldı.'
      : 'Tarayıcı izin vermedi; adres çubuğundaki kilit simgesinden açabilirsin.',
  );
  return granted;
}
