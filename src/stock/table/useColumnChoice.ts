import { useEffect, useState } from 'react';
import { readPreference, writePreference } from '#/platform/preferences';

const key = 'stokTablosu.sutunlar';
const nobodyChose: string[] = [];

/** The columns that were chosen on this device; null until somebody has. */
export function useColumnChoice() {
  const [choice, setChoice] = useState<ReadonlySet<string> | null>(null);

  useEffect(() => {
    let isShown = true;
    readPreference(key, nobodyChose)
      .then((stored) => {
        if (isShown && stored !== nobodyChose) setChoice((chosen) => chosen ?? new Set(stored));
      })
      .catch((error) => console.error('Sütunlar okunamadı: ', error));
    return () => {
      isShown = false;
    };
  }, []);

  function choose(columns: ReadonlySet<string>) {
    setChoice(columns);
    writePreference(key, [...columns]).catch((error) => console.error('Sütunlar saklanamadı: ', error));
  }
  return [choice, choose] as const;
}
