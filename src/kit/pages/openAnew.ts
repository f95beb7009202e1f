import { hasUnsavedWork, openViews } from '#/kit/pages/pageStack';

/** What was saved a moment ago may not have reached the phone's disk. `app` fills it once there is a database. */
export const beforeOpeningAnew: (() => Promise<unknown>)[] = [];

/**
 * For what only a new start brings back: the page's line to its database, or code that didn't come. Never while somebody
 * is in the middle of something, nor where nothing would open again. Says why it didn't.
 */
export async function openAnew(): Promise<'busy' | 'unreachable' | undefined> {
  if (!(await opensAgain())) return 'unreachable';
  await Promise.all(beforeOpeningAnew.map((step) => step()));
  if (hasUnsavedWork() || openViews.get().some(({ Dialog }) => Dialog)) return 'busy';
  window.location.reload();
}

/** From the worker's files, or else from the server: not minutes later, when nobody thinks of it any more. */
const opensAgain = async () =>
  Boolean(navigator.serviceWorker?.controller) ||
  fetch('/', { method: 'HEAD', cache: 'no-store', signal: AbortSignal.timeout(10_000) }).then(
    ({ ok }) => ok,
    () => false,
  );
