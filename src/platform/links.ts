import { AppLauncher } from '@capacitor/app-launcher';
import { Capacitor } from '@capacitor/core';
import { onTap } from '#/platform/onTap';

/**
 * Opens a link in another application, never inside this one. False when nothing opened it.
 * Links can hold passwords, so they stay out of every log.
 */
export async function openOutside(link: string): Promise<boolean> {
  try {
    if (Capacitor.isNativePlatform()) return (await AppLauncher.openUrl({ url: link })).completed;
    return await openFromBrowser(link);
  } catch {
    return false;
  }
}

async function openFromBrowser(link: string): Promise<boolean> {
  if (!/^https?:/i.test(link)) {
    // "tel:" goes to another program and would leave an empty window behind.
    window.location.assign(link);
    return true;
  }
  await onTap(() => openWindow(link));
  return true;
}

function openWindow(link: string) {
  const opened = window.open(link, '_blank');
  if (!opened) throw new DOMException('No window', 'NotAllowedError');
  opened.opener = null;
}
