/**
 * What the device says of its connection is only a hint: with a signal too weak to bring anything it says nothing,
 * and a server on the same machine is there without any.
 */
export const saysOffline = (): boolean => globalThis.navigator?.onLine === false;

/** Calls `run` each time the device has a connection again, and returns what ends that. */
export function onConnection(run: () => void): () => void {
  globalThis.addEventListener('online', run);
  return () => globalThis.removeEventListener('online', run);
}
