import { Capacitor, SystemBars, SystemBarsStyle, SystemBarType } from '@capacitor/core';

/** Light signs: the top of every page is dark, in both themes. */
export function lightenStatusBar() {
  if (!Capacitor.isNativePlatform()) return;
  void SystemBars.setStyle({ style: SystemBarsStyle.Dark, bar: SystemBarType.StatusBar });
}
