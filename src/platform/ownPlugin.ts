import { Capacitor, type PermissionState, type PluginListenerHandle, registerPlugin } from '@capacitor/core';

/**
 * The application's own Android class, for what no plugin does. A build without it works all the same: whoever
 * calls it asks `hasOwnPlugin` first.
 */
interface OwnPlugin {
  /** Whether to ask after phone calls, and between which minutes of the day. */
  ayarla(options: { acik: boolean; bas: number; bit: number }): Promise<void>;
  /** The screen that the Android side wants opened, if any. */
  rota(): Promise<{ hedef?: string }>;
  addListener(event: 'rota', run: (call: { hedef?: string }) => void): Promise<PluginListenerHandle>;
  /** Lets the person choose a place and copies the file there; without `uri` he cancelled. */
  dosyaKaydet(options: { kaynak: string; ad: string; tur: string }): Promise<{ uri?: string }>;
  /** Opens the print dialog for a PDF in a file: A4, upright. */
  yazdir(options: { kaynak: string; ad: string }): Promise<void>;
  /** Lets the person choose one number from the phone's contacts; without `numara` he cancelled. */
  numaraSec(): Promise<{ ad?: string; numara?: string }>;
  checkPermissions(): Promise<{ phone: PermissionState }>;
  requestPermissions(): Promise<{ phone: PermissionState }>;
}

const name = 'Ortafel';
export const ownPlugin = registerPlugin<OwnPlugin>(name);
export const hasOwnPlugin = () => Capacitor.isPluginAvailable(name);
