import { Camera } from '@capacitor/camera';
import { Capacitor } from '@capacitor/core';
import { LocalNotifications } from '@capacitor/local-notifications';
import { BarcodeScanner } from '@capacitor-mlkit/barcode-scanning';
import { hasOwnPlugin, ownPlugin } from '#/platform/ownPlugin';

type PermissionKind = 'notifications' | 'camera' | 'phone';
/** Refused for good: the system doesn't ask again, only its settings page helps. */
type Permission = 'granted' | 'refused' | 'refusedForGood';

/** Reads without asking anybody. Fails where the phone knows no such permission. */
export async function checkPermission(kind: PermissionKind): Promise<Permission> {
  if (!Capacitor.isNativePlatform()) return browserPermission(kind);
  return outcomeOf(await plugins[kind].check());
}

/** Asks the person, unless he has decided already. */
export async function requestPermission(kind: PermissionKind): Promise<Permission> {
  if (Capacitor.isNativePlatform()) return outcomeOf(await plugins[kind].request());
  if (kind === 'notifications') await Notification.requestPermission();
  return browserPermission(kind);
}

/** The application's page in the phone's settings; a browser has none. */
export async function openAppSettings(): Promise<void> {
  if (Capacitor.isNativePlatform()) await BarcodeScanner.openSettings();
}

const plugins = {
  notifications: {
    check: async () => (await LocalNotifications.checkPermissions()).display,
    request: async () => (await LocalNotifications.requestPermissions()).display,
  },
  camera: {
    check: async () => (await Camera.checkPermissions()).camera,
    request: async () => (await Camera.requestPermissions({ permissions: ['camera'] })).camera,
  },
  phone: {
    check: async () => (hasOwnPlugin() ? (await ownPlugin.checkPermissions()).phone : 'denied'),
    request: async () => (hasOwnPlugin() ? (await ownPlugin.requestPermissions()).phone : 'denied'),
  },
};

function outcomeOf(state: string): Permission {
  if (state === 'granted' || state === 'limited') return 'granted';
  return state === 'denied' ? 'refusedForGood' : 'refused';
}

function browserPermission(kind: PermissionKind): Permission {
  // A browser asks for the camera by itself, and has no phone calls.
  if (kind === 'camera') return 'granted';
  if (kind === 'phone') return 'refusedForGood';
  return outcomeOf(Notification.permission);
}
