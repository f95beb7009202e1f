import { useEffect } from 'react';
import { keepApplicationFiles } from '#/app/keepApplicationFiles';
import { pendingHomeTarget } from '#/kit/pages/pendingHomeTarget';
import { configureCallTracking, listenForCallTrackingRoutes } from '#/platform/callTracking';
import { onForeground } from '#/platform/lifecycle';

/** What starts with a home and goes on in the background. */
export function useHomeServices(): void {
  useEffect(() => {
    void keepApplicationFiles();
    async function trackCalls() {
      await listenForCallTrackingRoutes(pendingHomeTarget.set);
      await configureCallTracking(true);
    }
    trackCalls().catch((error) => console.error('Arama takibi başlatılamadı: ', error));
    // The permission may have been given or taken meanwhile.
    return onForeground(() => void configureCallTracking(true));
  }, []);
}
