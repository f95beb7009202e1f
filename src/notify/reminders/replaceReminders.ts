import {
  cancelNotification,
  type PlannedNotification,
  scheduleZonedNotification,
} from '#/platform/notifications';

const lastRuns = new Map<number, Promise<void>>();

/**
 * Takes back what the same planner had planned, and plans anew. Two runs at once would leave reminders of the
 * earlier one behind, so each waits for the one before. Never fails: `failure` begins the line in the log.
 */
export function replaceReminders(
  ids: readonly number[],
  planned: readonly PlannedNotification[],
  failure: string,
): Promise<void> {
  const run = async () => {
    try {
      await cancelNotification(...ids);
      for (const one of planned) await scheduleZonedNotification(one);
    } catch (error) {
      console.warn(failure, error);
    }
  };
  const planner = ids[0]!;
  const following = (lastRuns.get(planner) ?? Promise.resolve()).then(run);
  lastRuns.set(planner, following);
  return following;
}
