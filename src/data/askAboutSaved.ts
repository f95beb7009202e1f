import { cloudFailure } from '#/data/cloudFailure';
import { callFunction } from '#/data/cloudFunctions';
import { waitForPendingWrites } from '#/data/pendingWrites';

/**
 * `callFunction` for a record that may have been saved a moment ago: when the server doesn't know it yet, it is asked
 * again once the phone's writes have arrived.
 */
export const askAboutSaved: typeof callFunction = async (...asked) => {
  try {
    return await callFunction(...asked);
  } catch (error) {
    if (cloudFailure(error)?.code !== 'not-found') throw error;
    await waitForPendingWrites();
    return callFunction(...asked);
  }
};
