import { useSyncExternalStore } from 'react';

/** One value for the whole application, with listeners. Setting the value it already has tells nobody. */
interface SharedValue<Value> {
  get(): Value;
  set(value: Value): void;
  /** Returns what ends the listening. */
  listen(listener: () => void): () => void;
}

export function sharedValue<Value>(first: Value): SharedValue<Value> {
  let value = first;
  const listeners = new Set<() => void>();
  return {
    get: () => value,
    set(next) {
      if (Object.is(next, value)) return;
      value = next;
      for (const listener of [...listeners]) listener();
    },
    listen(listener) {
      listeners.add(listener);
      return () => listeners.delete(listener);
    },
  };
}

export function useSharedValue<Value>(shared: SharedValue<Value>): Value {
  return useSyncExternalStore(shared.listen, shared.get);
}
