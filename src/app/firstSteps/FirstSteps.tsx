import { lazy, Suspense } from 'react';
import { useBusiness, useCurrentUser } from '#/account/appState';
import { isFirstStepsPeriod } from '#/app/firstSteps/isFirstStepsPeriod';

const FirstStepsCard = lazy(() =>
  import('#/app/firstSteps/FirstStepsCard').then(
    (module) => ({ default: module.FirstStepsCard }),
    // The home is more than its first steps.
    () => ({ default: () => null }),
  ),
);

/** For somebody new; all others don't even load it. */
export function FirstSteps() {
  const isNew = isFirstStepsPeriod(useCurrentUser(), useBusiness(), new Date());
  return isNew && <Suspense>{<FirstStepsCard />}</Suspense>;
}
