import { useEffect } from 'react';
import { sharedValue, useSharedValue } from '#/kit/sharedValue';
import { clockOf } from '#/kit/text/calendar';
import { readPreference, writePreference } from '#/platform/preferences';

const keysOf = (uid: string) => ({ done: `ilkAdim.${uid}.bitti`, hidden: `ilkAdim.${uid}.gizli` });

/** "2026-1-5" */
function dayText(now: Date): string {
  const { year, month, day } = clockOf(now);
  return `${year}-${month}-${day}`;
}

interface Stored {
  uid: string;
  done: readonly string[];
  hiddenOn: string;
}

/** The card and the page around it look at the same steps. */
const latest = sharedValue<Stored | undefined>(undefined);

const keep = (key: string, value: string | string[]) =>
  writePreference(key, value).catch((error) => console.error('İlk adımlar saklanamadı: ', error));

/** What this phone remembers of a person's first steps; nothing until it has been read. */
export function useDoneSteps(uid: string, now: Date) {
  const known = useSharedValue(latest);
  useEffect(() => {
    let isCurrent = true;
    const { done, hidden } = keysOf(uid);
    Promise.all([readPreference(done, []), readPreference(hidden, '')]).then(
      ([stored, hiddenOn]) => isCurrent && latest.set({ uid, done: stored, hiddenOn }),
      (error) => console.error('İlk adımlar okunamadı: ', error),
    );
    return () => {
      isCurrent = false;
    };
  }, [uid]);

  // Another person's steps are never shown, nor written under this one.
  const stored = known?.uid === uid ? known : undefined;
  return {
    done: stored && new Set(stored.done),
    isHidden: stored?.hiddenOn === dayText(now),
    markFirstStepsDone(keys: readonly string[]) {
      if (!stored) return;
      const done = [...new Set([...stored.done, ...keys])];
      if (done.length === stored.done.length) return;
      latest.set({ ...stored, done });
      void keep(keysOf(uid).done, done);
    },
    hideFirstStepsForToday() {
      if (!stored) return;
      const hiddenOn = dayText(new Date());
      latest.set({ ...stored, hiddenOn });
      void keep(keysOf(uid).hidden, hiddenOn);
    },
  };
}
