import { Capacitor } from '@capacitor/core';

/** False in a browser, which has no notifications of its own and asks for permissions in its own way. */
export const isPhone = (): boolean => Capacitor.isNativePlatform();
