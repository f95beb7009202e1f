import { useEffect, useReducer, useState } from 'react';
import { cachedPhotoBytes } from '#/data/photos/photoCaches';
import { loadPhotoBytes } from '#/data/photos/photos';

export type PhotoBytes = Uint8Array<ArrayBuffer>;

/** A photo by its path: undefined while it is looked for, null when it can't be had now. */
export function usePhotoBytes(path: string): { bytes: PhotoBytes | null | undefined; retry: () => void } {
  const [attempt, retry] = useReducer((count: number) => count + 1, 0);
  const [found, setFound] = useState<{ key: string; bytes: PhotoBytes | null }>();
  const key = `${path} ${attempt}`;

  useEffect(() => {
    let isWanted = true;
    loadPhotoBytes(path)
      .catch(() => null)
      .then((bytes) => {
        if (isWanted) setFound({ key, bytes });
      });
    return () => {
      isWanted = false;
    };
  }, [path, key]);
  return { bytes: found?.key === key ? found.bytes : cachedPhotoBytes(path), retry };
}
