const held = new Set<string>();

/**
 * Two open tabs share what the browser keeps, and each would overwrite what the other has just written. The
 * first to ask for a name has it until it closes; the others get false.
 */
export async function isOnlyTabWith(name: string): Promise<boolean> {
  if (!globalThis.navigator?.locks || held.has(name)) return true;
  return new Promise((answer, fail) => {
    const hold = (lock: Lock | null) => {
      answer(lock !== null);
      if (!lock) return;
      held.add(name);
      return new Promise<void>(() => {});
    };
    navigator.locks.request(name, { ifAvailable: true }, hold).catch(fail);
  });
}
