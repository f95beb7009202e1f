import { isMap } from '#/model/record';
import type { Callable } from '#cloud/functions/callable';
import type { Cloud } from '#cloud/functions/cloud';
import { runIfLost } from '#cloud/functions/lostAnswer';
import { Refusal } from '#cloud/functions/refusal';
import type { Route } from '#cloud/local/http/route';
import type { SignedIn } from '#cloud/local/signedIn';
import { type Status, StatusError } from '#cloud/local/status';

interface FunctionsOptions {
  callables: readonly Callable[];
  /**
   * The cloud as one call uses it: `by` stands as writer in what it sets off, and links to files lead to
   * `address`, where the caller reached this server.
   */
  cloudFor: (by: string, address: string) => Cloud;
  verifyToken: (token: string) => SignedIn | undefined;
}

const region = 'europe-west3';
const megabyte = 1024 * 1024;

/** POST /PROJECT/europe-west3/NAME with {data}; the answer is {result}. */
export function functionsRoute({ callables, cloudFor, verifyToken }: FunctionsOptions): Route {
  const byName = new Map(callables.map((one) => [one.name, one]));
  return async (exchange) => {
    const [, , place, name = '', ...more] = exchange.url.pathname.split('/');
    if (place !== region || more.length || exchange.method !== 'POST') return false;
    const called = byName.get(name);
    if (!called) throw new StatusError('NOT_FOUND', `There is no function ${name}.`);

    const body = await exchange.json((called.megabytes ?? 1) * megabyte);
    const request = {
      data: isMap(body) ? body.data : undefined,
      caller: exchange.token ? verifyToken(exchange.token) : undefined,
      device: exchange.device,
      ifLost: (undo: () => Promise<unknown>) => runIfLost(exchange.outgoing, undo),
    };
    const work = called.handle(request, cloudFor(request.caller?.uid ?? '', exchange.url.origin));
    exchange.sendJson({ result: await within(called.seconds, work, name) });
    return true;
  };
}

/** Work that takes too long goes on: the repeated call then finds it done. */
async function within<T>(seconds: number, work: Promise<T>, name: string): Promise<T> {
  let timer: NodeJS.Timeout | undefined;
  const tooLong = new Promise<never>((_, reject) => {
    timer = setTimeout(
      () => reject(new StatusError('DEADLINE_EXCEEDED', 'DEADLINE_EXCEEDED')),
      seconds * 1000,
    );
  });
  try {
    return await Promise.race([work, tooLong]);
  } catch (error) {
    throw asStatus(error, name);
  } finally {
    clearTimeout(timer);
  }
}

function asStatus(error: unknown, name: string): StatusError {
  if (error instanceof StatusError && error.status === 'DEADLINE_EXCEEDED') return error;
  if (error instanceof Refusal) {
    const status = error.code.toUpperCase().replaceAll('-', '_') as Status;
    return new StatusError(status, error.message, error.field && { alan: error.field });
  }
  // Only the fault is logged: requests and answers can hold passwords.
  console.error(`Function ${name} failed:`, error);
  return new StatusError('INTERNAL', 'INTERNAL');
}
