import { Capacitor } from '@capacitor/core';
import { readPreference, writePreference } from '#/platform/preferences';

const asked = 'saklamaIzniSoruldu';

/**
 * Lets the browser open the application without a connection, and keep what waits there to be sent; a phone has both
 * by itself.
 */
export async function keepApplicationFiles(): Promise<void> {
  // Only secure pages may do this, and only a built application has the worker.
  if (!import.meta.env.PROD || Capacitor.isNativePlatform() || !navigator.serviceWorker) return;
  try {
    await navigator.serviceWorker.register('/offlineWorker.js');
    // Else it clears everything away when it is short of room.
    if (await mayAskToKeep()) await navigator.storage?.persist();
  } catch (error) {
    console.warn('Uygulama çevrimdışı için saklanamadı: ', error);
  }
}

/** Firefox puts the question to the person, again at each start; others decide by themselves. */
async function mayAskToKeep(): Promise<boolean> {
  if (!navigator.userAgent.includes('Firefox')) return true;
  if (await readPreference(asked, false)) return false;
  // Before the answer, which may never come.
  await writePreference(asked, true);
  return true;
}
