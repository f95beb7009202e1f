import { useCallback, useEffect, useState } from 'react';
import { readPreference, writePreference } from '#/platform/preferences';

const keyOf = (uid: string) => `bildirimGorulen_${uid}`;

/** What a person has been shown on this phone. Of two people on one phone each has his own. */
export function useSeenKeys(uid: string) {
  const [latest, setLatest] = useState<{ uid: string; keys: ReadonlySet<string> }>();

  useEffect(() => {
    let isCurrent = true;
    readPreference(keyOf(uid), []).then(
      (keys) => isCurrent && setLatest({ uid, keys: new Set(keys) }),
      (error) => console.error('Görülen bildirimler okunamadı: ', error),
    );
    return () => {
      isCurrent = false;
    };
  }, [uid]);

  const markSeen = useCallback(
    (keys: readonly string[]) => {
      setLatest({ uid, keys: new Set(keys) });
      writePreference(keyOf(uid), [...keys]).catch((error) =>
        console.error('Görülen bildirimler saklanamadı: ', error),
      );
    },
    [uid],
  );

  return { seen: latest?.uid === uid ? latest.keys : undefined, markSeen };
}
