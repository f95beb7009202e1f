import { type ComponentType, lazy, Suspense } from 'react';
import { closedPhases, type SessionPhase } from '#/account/sessionPhase';
import { gate } from '#/app/gate/followSignIn';
import { useLive } from '#/data/useLive';

const Unsent = lazy<ComponentType<{ phase: SessionPhase }>>(async () => {
  try {
    // Nothing can be saved before: no view may hold it up, as one whose file doesn't come.
    const { startUnsentWork } = await import('#/app/startUnsentWork');
    startUnsentWork();
    const [{ OfflineBanner }, { RefusedWrites }] = await Promise.all([
      import('#/data/unsent/OfflineBanner'),
      import('#/data/unsent/RefusedWrites'),
    ]);
    return {
      default: ({ phase }) => (
        <>
          <OfflineBanner isHeldBack={closedPhases.includes(phase)} />
          <RefusedWrites isAtWork={phase === 'usta' || phase === 'yonetici'} />
        </>
      ),
    };
  } catch (error) {
    // No connection, and the code isn't on this phone: the next start tries again.
    console.error('Bekleyen işler izlenemiyor: ', error);
    return { default: () => null };
  }
});

/** Waits for somebody to sign in: the sign-in page is there sooner without the database. */
export function UnsentWork() {
  const { uid, phase } = useLive(gate.view);
  return (
    uid && (
      <Suspense>
        <Unsent phase={phase} />
      </Suspense>
    )
  );
}
