import { callFunction, newRequestId } from '#/data/cloudFunctions';
import { describeCallableErrorPreferServerText } from '#/data/errorTexts';
import { showSnackMessage } from '#/kit/dialogs/showSnackMessage';
import type { PurchaseAnswer, Sent } from '#/model/calls';

/** Steps that may have arrived although no answer did: pressed again, they are still the same step. */
const unanswered = new Map<string, string>();

/** Takes a step of a purchase on the server. Undefined when it failed, which has been said then. */
export async function callPurchaseFunction(
  islem: Sent<'satinAlmaIslem'>['islem'],
  fields: Omit<Sent<'satinAlmaIslem'>, 'islem'>,
): Promise<PurchaseAnswer | undefined> {
  const request = { ...fields, islem };
  const step = JSON.stringify(request);
  const requestId = unanswered.get(step) ?? newRequestId();
  unanswered.set(step, requestId);
  try {
    const answer = await callFunction('satinAlmaIslem', request, { requestId });
    unanswered.delete(step);
    return answer;
  } catch (error) {
    showSnackMessage(describeCallableErrorPreferServerText(error));
    return undefined;
  }
}
