import { getFunctions, httpsCallable } from 'firebase/functions';
import { cloudApp } from '#/data/cloudApp';
import type { Answered, Calls, Sent } from '#/model/calls';
import { cloudProject, functionsRegion, localCloud } from '#/platform/deployment';
import { randomHex } from '#/platform/random';

const local = localCloud();
const cloudFunctionsEu = getFunctions(
  cloudApp,
  local ? `${local}/${cloudProject.projectId}/${functionsRegion}` : functionsRegion,
);

/**
 * Made when a person starts an action and kept while he repeats it: however often the same request arrives,
 * the server does it once.
 */
export const newRequestId = () => randomHex(16);

/** Failures come as the client throws them; `errorTexts.ts` says them in Turkish. */
export async function callFunction<Name extends keyof Calls>(
  name: Name,
  request: Sent<Name>,
  { seconds = 60, requestId = newRequestId() }: { seconds?: number; requestId?: string } = {},
): Promise<Answered<Name>> {
  const call = httpsCallable<object, Answered<Name>>(cloudFunctionsEu, name, { timeout: seconds * 1000 });
  const { data } = await call({ ...request, istekId: requestId });
  if (typeof data !== 'object' || data === null) throw new Error(`${name} answered no map`);
  return data;
}
