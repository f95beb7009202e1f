import { useEffect, useState } from 'react';
import { BehaviorSubject, filter, firstValueFrom } from 'rxjs';
import { within } from '#/data/cloudFailure';
import type { Watched } from '#/data/useWatch';

/**
 * A page fills by itself, while what it hands out or saves has to be whole: gives what it drew last, once all that this
 * rests on has been read. After some seconds as it is, like `soon`.
 */
export function useOnceRead<T>(drawn: T, isRead: boolean): () => Promise<T> {
  const [drawings] = useState(() => new BehaviorSubject({ drawn, isRead }));
  useEffect(() => drawings.next({ drawn, isRead }));
  return async () => {
    await within(8, firstValueFrom(drawings.pipe(filter((latest) => latest.isRead)))).catch(() => {});
    return drawings.value.drawn;
  };
}

/** Also when it failed: there is nothing to wait for. */
export const hasAnswered = ({ value, error }: Watched<unknown>): boolean =>
  value !== undefined || error !== undefined;
