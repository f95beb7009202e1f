import { type ComponentType, lazy, Suspense } from 'react';
import { gate } from '#/app/gate/followSignIn';
import { useLive } from '#/data/useLive';

const OfflineBanner = lazy<ComponentType>(async () => {
  try {
    const [{ OfflineBanner }, { startUnsentWork }] = await Promise.all([
      import('#/data/unsent/OfflineBanner'),
      import('#/app/startUnsentWork'),
    ]);
    startUnsentWork();
    return { default: OfflineBanner };
  } catch (error) {
    // No connection, and the code isn't on this phone: the next start tries again.
    console.error('Bekleyen işler izlenemiyor: ', error);
    return { default: () => null };
  }
});

/** Waits for somebody to sign in: the sign-in page is there sooner without the database. */
export function UnsentWork() {
  const { uid } = useLive(gate.view);
  return (
    uid && (
      <Suspense>
        <OfflineBanner />
      </Suspense>
    )
  );
}
