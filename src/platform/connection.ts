/**
 * What the device says of its connection is only a hint: with a signal too weak to bring anything it says nothing,
 * and a server on the same machine is there without any.
 */
export const saysOffline = (): boolean => globalThis.navigator?.onLine === false;
