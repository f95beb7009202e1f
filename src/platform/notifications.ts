import { Capacitor } from '@capacitor/core';
import { LocalNotifications } from '@capacitor/local-notifications';
import { checkPermission } from '#/platform/permissions';

/** Android lets people switch each of these off by itself. */
const channels = {
  anlik: {
    name: 'Anlık bildirimler',
    description: 'İş atandı, saati değişti, iş bitti, stok azaldı gibi haberler',
  },
  gunluk: { name: 'Günlük iş listesi', description: 'Yarının işleri ve bakımı gelen cihazlar' },
  gorusme: { name: 'Görüşmeler', description: 'Tanıtım görüşmesinden yarım saat önce' },
};
type NotificationChannel = keyof typeof channels;

export interface PlannedNotification {
  id: number;
  channel: NotificationChannel;
  title: string;
  body: string;
  /** What a tap opens; see `pendingHomeTarget`. */
  payload?: string;
  at: Date;
}

let started: Promise<void> | undefined;
let notificationsAvailable = false;

/** Once at start-up. `onTap` also gets the tap that launched the application. */
export function initNotifications(onTap: (payload: string) => void): Promise<void> {
  started ??= start(onTap);
  return started;
}

async function start(onTap: (payload: string) => void) {
  await LocalNotifications.addListener('localNotificationActionPerformed', ({ notification }) =>
    onTap(typeof notification.extra === 'string' ? notification.extra : ''),
  );
  await makeChannel('anlik');
  notificationsAvailable = true;
}

const madeChannels = new Set<NotificationChannel>();

async function makeChannel(id: NotificationChannel) {
  if (!Capacitor.isNativePlatform() || madeChannels.has(id)) return;
  await LocalNotifications.createChannel({
    id,
    ...channels[id],
    importance: 4,
    vibration: true,
    lights: false,
  });
  madeChannels.add(id);
}

const firstImmediateId = 300;
const lastImmediateId = 399;
let nextImmediateId = firstImmediateId;

/** A hundred ids in turn: the oldest notice makes room for a new one. */
function takeImmediateId(): number {
  const id = nextImmediateId;
  nextImmediateId = id === lastImmediateId ? firstImmediateId : id + 1;
  return id;
}

/** Shows it at once. Never fails: a notice that can't be shown mustn't stop the work that it tells of. */
export async function showLocalNotification(title: string, body: string, payload = '', id?: number) {
  if (!notificationsAvailable) return;
  try {
    await post({ id: id ?? takeImmediateId(), channel: 'anlik', title, body, payload });
  } catch (error) {
    console.warn('Bildirim gösterilemedi:', error);
  }
}

/** Plans one for later; it may come a little late, and replaces the one with the same id. */
export async function scheduleZonedNotification(planned: PlannedNotification): Promise<void> {
  if (notificationsAvailable) await post(planned);
}

async function post({
  id,
  channel,
  title,
  body,
  payload = '',
  at,
}: Omit<PlannedNotification, 'at'> & { at?: Date }) {
  // The plugin would ask for the permission by itself, at a moment when nobody understands why.
  if ((await checkPermission('notifications')) !== 'granted') return;
  await makeChannel(channel);
  const notification = {
    id,
    title,
    body,
    extra: payload,
    channelId: channel,
    smallIcon: 'ic_bildirim',
    autoCancel: true,
    // Exact alarms need a right of their own, and the plugin would open the system's page for it.
    isExactNotification: false,
    schedule: at && { at, allowWhileIdle: true },
  };
  await LocalNotifications.schedule({ notifications: [notification] });
}

/** Planned or already shown. */
export async function cancelNotification(...ids: number[]): Promise<void> {
  if (!notificationsAvailable) return;
  await LocalNotifications.cancel({ notifications: ids.map((id) => ({ id })) });
  await LocalNotifications.removeDeliveredNotificationsById({ ids });
}

export async function cancelAllNotifications(): Promise<void> {
  if (!notificationsAvailable) return;
  await LocalNotifications.cancelAll();
  await LocalNotifications.removeAllDeliveredNotifications();
}
