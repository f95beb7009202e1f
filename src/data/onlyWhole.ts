import type { Watched } from '#/data/useWatch';
import type { WholeList } from '#/data/watchWholeList';
import { type LoadState, loadStateFromSnapshot } from '#/kit/loadState';

interface WatchedWhole<T> {
  state: LoadState<T[]>;
  /** "Yeniden dene" */
  retry: () => void;
}

/**
 * A list of which a page shows sums. While the phone has only a part of it, it counts as unread; once the server
 * has answered, the figures come by themselves.
 */
export function onlyWhole<T>({ value, error, retry }: Watched<WholeList<T>>): WatchedWhole<T> {
  const isPart = value?.isComplete === false;
  return { state: loadStateFromSnapshot({ error: error || isPart, list: value?.records }), retry };
}
