/** Only a sure no: with a signal too weak to bring anything the device still says nothing. */
export const isSurelyOffline = (): boolean => globalThis.navigator?.onLine === false;
