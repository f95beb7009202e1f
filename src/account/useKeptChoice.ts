import { useCallback, useState } from 'react';
import { useCurrentUser } from '#/account/appState';

const beginning = 'yer.';

/** Signing out leaves no trace of where somebody was. */
export async function forgetPlace(): Promise<void> {
  for (const key of Object.keys(sessionStorage).filter((one) => one.startsWith(beginning)))
    sessionStorage.removeItem(key);
}

// Who opens the address itself begins at home. It is also the way out of a page that doesn't answer any more.
const [start] = performance.getEntriesByType('navigation') as PerformanceNavigationTiming[];
if (start?.type === 'navigate') void forgetPlace();

/** With other duties somebody begins at home: the browser still holds what he may no longer read. */
export function usePlaceKey(name: string): string {
  const { id, departmanlar } = useCurrentUser();
  return `${beginning}${name}.${id}.${departmanlar}`;
}

/** A `useState` for a text that F5 keeps, and a tab that the phone had put to sleep. Each tab has its own. */
export function useKeptChoice(name: string): [string, (chosen: string) => void] {
  const key = usePlaceKey(name);
  const [chosen, setChosen] = useState(() => sessionStorage.getItem(key) ?? '');
  const choose = useCallback(
    (next: string) => {
      sessionStorage.setItem(key, next);
      setChosen(next);
    },
    [key],
  );
  return [chosen, choose];
}
