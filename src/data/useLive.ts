import { useCallback, useRef, useSyncExternalStore } from 'react';
import type { BehaviorSubject, Observable } from 'rxjs';
import { SharedList } from '#/data/SharedList';

/** The latest value of a live list or record; the page follows each change. Undefined until the first one. */
export function useLive<T>(live: BehaviorSubject<T>): T;
export function useLive<T>(live: Observable<T>): T | undefined;
export function useLive<T>(live: Observable<T> | BehaviorSubject<T>): T | undefined {
  const latest = useRef<{ live: Observable<T>; value: T | undefined }>(undefined);
  if (latest.current?.live !== live) {
    latest.current = { live, value: 'value' in live ? live.value : undefined };
  }
  const listen = useCallback(
    (changed: () => void) => {
      if (live instanceof SharedList) live.isWanted = true;
      const subscription = live.subscribe({
        next(value) {
          latest.current = { live, value };
          changed();
        },
        error: (error) => console.error('Dinleme hatası: ', error),
      });
      return () => subscription.unsubscribe();
    },
    [live],
  );
  return useSyncExternalStore(listen, () => latest.current?.value);
}
