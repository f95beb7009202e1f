import { Capacitor } from '@capacitor/core';
import { FirebaseMessaging } from '@capacitor-firebase/messaging';

/** A message from the server, as the phone received it or as somebody tapped it. */
export interface PushMessage {
  title?: string | undefined;
  body?: string | undefined;
  data: { [field: string]: unknown };
}

interface PushListeners {
  onToken: (token: string) => void;
  /** While the application is in front: the phone itself shows nothing then. */
  onMessage: (message: PushMessage) => void;
  /** Also for the tap that launched the application. */
  onOpened: (message: PushMessage) => void;
}

/** The address at which messages reach this phone. A browser has none. */
export async function pushToken(): Promise<string | undefined> {
  return Capacitor.isNativePlatform() ? (await FirebaseMessaging.getToken()).token : undefined;
}

export async function deletePushToken(): Promise<void> {
  if (Capacitor.isNativePlatform()) await FirebaseMessaging.deleteToken();
}

/** Returns what ends the listening. */
export async function listenForPush(listeners: PushListeners): Promise<() => Promise<void>> {
  if (!Capacitor.isNativePlatform()) return async () => {};
  const added = await Promise.all([
    FirebaseMessaging.addListener('tokenReceived', ({ token }) => listeners.onToken(token)),
    FirebaseMessaging.addListener('notificationReceived', ({ notification }) =>
      listeners.onMessage(messageOf(notification)),
    ),
    FirebaseMessaging.addListener('notificationActionPerformed', ({ notification }) =>
      listeners.onOpened(messageOf(notification)),
    ),
  ]);
  return async () => void (await Promise.all(added.map((listener) => listener.remove())));
}

const messageOf = ({
  title,
  body,
  data,
}: {
  title?: string;
  body?: string;
  data?: unknown;
}): PushMessage => ({
  title,
  body,
  data: Object(data),
});
