import type { ClientCalls } from '#cloud/local/auth/clientCalls';
import { SignInRefusal } from '#cloud/local/auth/signInRefusal';
import type { Route } from '#cloud/local/http/route';
import { limits } from '#cloud/local/limits';

const service = '/identitytoolkit.googleapis.com';
const callAt: { [path: string]: keyof ClientCalls } = {
  [`${service}/v1/accounts:signInWithPassword`]: 'signInWithPassword',
  [`${service}/v1/accounts:lookup`]: 'lookup',
  [`${service}/v1/accounts:update`]: 'update',
  [`${service}/v2/accounts/mfaSignIn:finalize`]: 'finishSignInWithCode',
  [`${service}/v2/accounts/mfaEnrollment:start`]: 'startEnrolment',
  [`${service}/v2/accounts/mfaEnrollment:finalize`]: 'finishEnrolment',
  '/securetoken.googleapis.com/v1/token': 'refresh',
};

export function signInRoute(calls: ClientCalls): Route {
  return async (exchange) => {
    const call = callAt[exchange.url.pathname];
    if (!call || exchange.method !== 'POST') return false;
    const request =
      call === 'refresh'
        ? Object.fromEntries(new URLSearchParams((await exchange.body(limits.signIn)).toString('utf8')))
        : Object(await exchange.json(limits.signIn));
    try {
      exchange.sendJson(await calls[call](request, exchange.device));
    } catch (error) {
      if (error instanceof SignInRefusal) {
        exchange.sendJson({ error: { code: 400, message: error.message } }, 400);
      } else {
        console.error('Signing in failed:', error);
        // Plain text on purpose: whatever refusal the client can read as JSON, it takes for a reason to sign
        // the person out. This it takes for a broken connection.
        exchange.send(500, 'The sign-in service failed.', { 'Content-Type': 'text/plain' });
      }
    }
    return true;
  };
}
