import { Capacitor } from '@capacitor/core';
import { Device } from '@capacitor/device';

/** What the phone calls itself. Nothing in a browser, whose plugin would invent an id. */
export async function phoneIdentity(): Promise<{ id: string; ad?: string } | null> {
  if (!Capacitor.isNativePlatform()) return null;
  const [{ identifier }, { name }] = await Promise.all([Device.getId(), Device.getInfo()]);
  return { id: identifier, ad: name };
}
