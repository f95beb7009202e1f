import type { SessionState } from '#/account/SessionState';
import { pendingHomeTarget } from '#/kit/pages/pendingHomeTarget';
import { computeUserRights } from '#/model/rights';
import { notifyLowStockOnChange } from '#/notify/notifyLowStockOnChange';
import { promptForNotifications, workPrompt } from '#/notify/promptForNotifications';
import { startPushForUser } from '#/notify/pushMessages';
import { followReminders } from '#/notify/reminders/followReminders';
import { configureCallTracking, listenForCallTrackingRoutes } from '#/platform/callTracking';
import { onForeground } from '#/platform/lifecycle';

/** Notifications, reminders and the watch over calls, for as long as a home is shown. */
export function startPhoneServices(session: SessionState): () => void {
  let isHere = true;
  async function start() {
    const person = session.currentUser.value;
    const business = session.business.value;
    const { isTechnician } = computeUserRights(person, business);
    await promptForNotifications(workPrompt(business, isTechnician), () => isHere);
    if (!isHere) return;
    await startPushForUser(person.id);
    await listenForCallTrackingRoutes(pendingHomeTarget.set);
    // Nobody is asked about calls after signing out.
    if (!isHere) return;
    await configureCallTracking(true);
  }
  start().catch((error) => console.error('Telefonun hizmetleri başlatılamadı: ', error));
  const stopReminders = followReminders(session);
  const stopLowStock = notifyLowStockOnChange(session);
  // The permission may have been given or taken meanwhile.
  const stopWatching = onForeground(() => void configureCallTracking(true));
  return () => {
    isHere = false;
    stopReminders();
    stopLowStock();
    stopWatching();
  };
}
