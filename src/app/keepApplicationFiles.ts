import { Capacitor } from '@capacitor/core';

/** Lets the browser open the application without a connection; a phone has it installed. */
export async function keepApplicationFiles(): Promise<void> {
  // Only secure pages may do this, and only a built application has the worker.
  if (!import.meta.env.PROD || Capacitor.isNativePlatform() || !navigator.serviceWorker) return;
  try {
    await navigator.serviceWorker.register('/offlineWorker.js');
  } catch (error) {
    console.warn('Uygulama çevrimdışı için saklanamadı: ', error);
  }
}
