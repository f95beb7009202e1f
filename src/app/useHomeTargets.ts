import { useEffect, useRef } from 'react';
import { useAppState } from '#/account/appState';
import { homeStepFor } from '#/app/homeTarget';
import { backToHome, closePagesBesidePanel, pushScreen } from '#/kit/pages/pageStack';
import { pendingHomeTarget } from '#/kit/pages/pendingHomeTarget';
import { quotePage } from '#/quotes/pages';

/** Shows what a tapped notification or the phone asked for, before this home was there or since. */
export function useHomeTargets(select: (key: string) => void, stepFor = homeStepFor): void {
  const { currentUser, business } = useAppState();
  const latest = useRef(select);
  useEffect(() => {
    latest.current = select;
  });

  useEffect(() => {
    function takeTarget() {
      const target = pendingHomeTarget.get();
      if (target === undefined) return;
      pendingHomeTarget.set(undefined);
      const step = stepFor(target, currentUser.value, business.value);
      if (!step) return;

      backToHome();
      if (step.select) {
        closePagesBesidePanel();
        latest.current(step.select);
      }
      if (step.open) void pushScreen(step.open);
      if (step.quoteId) void pushScreen(quotePage, { quoteId: step.quoteId });
    }
    takeTarget();
    return pendingHomeTarget.listen(takeTarget);
  }, [currentUser, business, stepFor]);
}
