import { loadDeviceIdentity } from '#/account/deviceIdentity';
import { within } from '#/data/cloudFailure';
import { store } from '#/data/store';
import { commitWrites } from '#/data/writeBatch';
import { pendingHomeTarget } from '#/kit/pages/pendingHomeTarget';
import { isSameDay } from '#/kit/text/calendar';
import { serverTime } from '#/model/writes';
import { pushTargetOf } from '#/notify/pushTargetOf';
import { onForeground } from '#/platform/lifecycle';
import { showLocalNotification } from '#/platform/notifications';
import { deletePushToken, listenForPush, type PushMessage, pushToken } from '#/platform/push';

/** Whom this phone is set up for, and since when the server knows its token. */
let registered: { uid: string; token?: string; writtenAt?: Date } | undefined;
let stopListening: (() => Promise<void>)[] = [];

const pathOfToken = (uid: string, token: string) => `users/${uid}/bildirimJetonlari/${token}`;

/** Called whenever a home opens; does its work once per person. Nobody hears of a failure. */
export async function startPushForUser(uid: string): Promise<void> {
  if (registered?.uid === uid) return;
  registered = { uid };
  const stopRenewing = onForeground(renewOncePerDay);
  stopListening.push(async () => stopRenewing());
  try {
    const stop = await listenForPush({
      onToken: (token) => void registerPushToken(uid, token),
      onMessage: showMessage,
      onOpened: ({ data }) => openTarget(data),
    });
    // Somebody may sign out while the phone still prepares: the next person would get everything twice.
    if (registered?.uid !== uid) return await stop();
    stopListening.push(stop);
    const token = await pushToken();
    if (token) await registerPushToken(uid, token);
  } catch (error) {
    console.warn('Anlık bildirim açılamadı: ', error);
  }
}

/** The system shows messages only while the application is in the background. */
function showMessage({ title, body, data }: PushMessage) {
  if (title === undefined && body === undefined) return;
  void showLocalNotification(title || 'Ortafel', body ?? '', pushTargetOf(data));
}

function openTarget(data: PushMessage['data']) {
  const target = pushTargetOf(data);
  if (target) pendingHomeTarget.set(target);
}

/** The server takes the token from whoever had it before. */
async function registerPushToken(uid: string, token: string): Promise<void> {
  // An answer may come after the person has signed out.
  if (registered?.uid !== uid) return;
  const earlier = registered.token;
  registered = { uid, token, writtenAt: new Date() };
  const { id } = await loadDeviceIdentity();
  if (registered?.token !== token) return;
  const device = id.length > 0 && id.length < 100 ? { cihaz: id } : {};
  // The write waits on the phone when there is no connection.
  commitWrites(store, [
    { path: pathOfToken(uid, token), set: { platform: 'android', guncelleme: serverTime, ...device } },
  ]).catch((error) => console.warn('Jeton yazılamadı: ', error));
  if (earlier && earlier !== token) {
    commitWrites(store, [{ path: pathOfToken(uid, earlier), delete: true }]).catch(() => {});
  }
}

/** Tells the server that this phone is still in use. */
function renewOncePerDay() {
  if (!registered?.token || !registered.writtenAt) return;
  if (!isSameDay(registered.writtenAt, new Date())) void registerPushToken(registered.uid, registered.token);
}

/**
 * At sign-out, when somebody is turned away, and when his session has ended by itself. Only who is still signed in may
 * delete the token's record; without it the phone's address ends all the same.
 */
export async function unregisterPushToken(signedIn: string | null): Promise<void> {
  const before = registered;
  registered = undefined;
  const listeners = stopListening;
  stopListening = [];
  await Promise.all(listeners.map((stop) => stop()));
  let token = before?.token;
  if (signedIn && !before) token = await attempt('Bildirim jetonu alınamadı: ', pushToken());
  const steps = [attempt('Bildirim jetonu kapatılamadı: ', deletePushToken())];
  if (signedIn && token) {
    const forget = commitWrites(store, [{ path: pathOfToken(signedIn, token), delete: true }]);
    steps.push(attempt('Bildirim jetonu kaydı silinemedi: ', forget));
  }
  await Promise.all(steps);
}

async function attempt<T>(failure: string, work: Promise<T>): Promise<T | undefined> {
  try {
    return await within(3, work);
  } catch (error) {
    console.warn(failure, error);
    return undefined;
  }
}
