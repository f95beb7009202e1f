import type { Answered, Calls, Sent } from '#/model/calls';
import { isMap } from '#/model/record';
import { type Fields, serverTime } from '#/model/writes';
import { type Caller, type Identity, readCaller } from '#cloud/functions/caller';
import type { Cloud } from '#cloud/functions/cloud';
import { type Argument, type Arguments, given, takeArguments } from '#cloud/functions/given';
import { type Effect, inTransaction, type Outcome } from '#cloud/functions/outcome';
import type { Reader } from '#cloud/functions/reader';
import { refusals } from '#cloud/functions/refusal';

/** A call as it arrives, before anything in it is believed. */
export interface Request {
  data: unknown;
  caller: Identity | undefined;
  /** The address it comes from, for counting attempts. */
  device: string;
  /** Runs `undo` when the connection breaks before the answer is out. */
  ifLost?: (undo: () => Promise<unknown>) => void;
}

/** What the hosted cloud gives one run of a function; 256 MiB unless told. */
export type Memory = '1GiB' | '2GiB';

/** What the hosted cloud and the local server need to offer a function. */
export interface Callable {
  name: string;
  /** The call is given up after this time. */
  seconds: number;
  /** How large a request may be; 1 unless told. */
  megabytes?: number;
  memory?: Memory;
  handle(request: Request, cloud: Cloud): Promise<Fields>;
}

/** Every key that phones send, each as what they send or narrower. */
type Taken<Name extends keyof Calls> = { [K in keyof Required<Sent<Name>>]: Argument<Sent<Name>[K]> };

interface Common<Name extends keyof Calls, A extends object> {
  name: Name;
  seconds: number;
  megabytes?: number;
  arguments: Arguments<A> & Taken<Name>;
  /** Whose call it may be; false refuses with "Bu işlem için yetkin yok." */
  may: (caller: Caller) => boolean;
}

export interface Call<A extends object> {
  args: A;
  caller: Caller;
  cloud: Cloud;
}

export interface Answer<A extends object = Fields> extends Effect {
  /** What the phone gets; without it {ok: true}. */
  answer?: A;
  /** Takes back what was given away with an answer that never arrived. */
  ifLost?: (read: Reader) => Promise<Outcome>;
}

/**
 * A function that phones call. `run` reads, decides and returns what is to be written: all of it is one
 * transaction, and it may run twice when somebody wrote in between, so it changes nothing by itself.
 *
 * A phone that got no answer sends the call again under the same `istekId`. The first answer is kept in the
 * same transaction and given again. `repeats: 'anew'` is for functions whose second run does no harm and whose
 * answer may not be kept, such as a new password.
 */
export function callable<Name extends keyof Calls, A extends object>(
  definition: Common<Name, A> & {
    repeats?: 'anew';
    run: (call: Call<A>, read: Reader) => Promise<Answer<Answered<Name>>>;
  },
): Callable {
  const { name, seconds, megabytes, may, run } = definition;
  return {
    name,
    seconds,
    megabytes,
    async handle(request, cloud) {
      const args = takeArguments<A>(definition.arguments, request.data);
      const requestId = requestIdOf(request);
      const keepsAnswer = definition.repeats !== 'anew';
      const decide = async (read: Reader): Promise<Answer> => {
        const caller = await readCaller(request.caller, read);
        if (!may(caller)) throw refusals.noRight();
        const kept = keepsAnswer ? await keptAnswer(name, requestId, caller, read) : undefined;
        if (kept) return { answer: kept };
        const result = await run({ args, caller, cloud }, read);
        return { ...result, ...withRecord(result, { name, requestId, caller, keepsAnswer }) };
      };
      const cause = keepsAnswer && requestId ? `${request.caller?.uid}_${requestId}` : undefined;
      const { answer, afterwards, ifLost } = await inTransaction(cloud, decide, cause);
      await afterwards?.();
      if (ifLost) request.ifLost?.(() => inTransaction(cloud, ifLost));
      return answer ?? { ok: true };
    },
  };
}

export interface Steps<A extends object> extends Call<A> {
  /** A transaction within the work. One that gives an `answer` ends it: a repeated call gets that answer. */
  transaction(run: (read: Reader) => Promise<Outcome & { answer?: Fields }>): Promise<unknown>;
}

/** A phone that lost its connection may repeat a call that is still under way: the slower one undoes its steps. */
class AlreadyDone extends Error {
  constructor(readonly kept: Fields) {
    super('the same call has been answered meanwhile');
  }
}

/** A function whose work doesn't fit into one transaction: it opens sign-ins, or reads and writes files. */
export function callableInSteps<Name extends keyof Calls, A extends object>(
  definition: Common<Name, A> & {
    memory?: Memory;
    steps: (call: Steps<A>) => Promise<Answered<Name>>;
    /** Completes a kept answer with what may not be kept. */
    again?: (kept: Fields, call: Call<A>) => Promise<Answered<Name>>;
  },
): Callable {
  const { name, seconds, megabytes, memory, may, steps, again } = definition;
  return {
    name,
    seconds,
    megabytes,
    memory,
    async handle(request, cloud) {
      const args = takeArguments<A>(definition.arguments, request.data);
      const requestId = requestIdOf(request);
      const { caller, kept } = await inTransaction(cloud, async (read) => {
        const caller = await readCaller(request.caller, read);
        if (!may(caller)) throw refusals.noRight();
        return { caller, kept: await keptAnswer(name, requestId, caller, read) };
      });
      const call = { args, caller, cloud };
      const answerAgain = (kept: Fields) => (again ? again(kept, call) : kept);
      if (kept) return answerAgain(kept);

      const transaction: Steps<A>['transaction'] = (run) =>
        inTransaction(cloud, async (read) => {
          const result = await run(read);
          if (!result.answer) return result;
          const done = await keptAnswer(name, requestId, caller, read);
          if (done) throw new AlreadyDone(done);
          return withRecord(result, { name, requestId, caller, keepsAnswer: true });
        });
      try {
        return await steps({ ...call, transaction });
      } catch (error) {
        if (error instanceof AlreadyDone) return answerAgain(error.kept);
        throw error;
      }
    },
  };
}

/** A function for people who aren't signed in, so it has to answer strangers. */
export function callableByAnybody<Name extends keyof Calls, A extends object>(definition: {
  name: Name;
  seconds: number;
  arguments: Arguments<A> & Taken<Name>;
  run: (call: {
    args: A;
    cloud: Cloud;
    device: string;
    transaction(run: (read: Reader) => Promise<Outcome>): Promise<unknown>;
  }) => Promise<Answered<Name>>;
}): Callable {
  const { name, seconds, run } = definition;
  return {
    name,
    seconds,
    async handle({ data, device }, cloud) {
      const args = takeArguments<A>(definition.arguments, data);
      return run({ args, cloud, device, transaction: (run) => inTransaction(cloud, run) });
    },
  };
}

function requestIdOf({ data }: Request): string | undefined {
  const sent = isMap(data) ? data.istekId : undefined;
  return sent == null ? undefined : given.id.take(sent);
}

const keptPath = (requestId: string, caller: Caller) => `${caller.root}/islenen/istek_${requestId}`;

async function keptAnswer(name: string, requestId: string | undefined, caller: Caller, read: Reader) {
  const kept = requestId && (await read.document(keptPath(requestId, caller)));
  if (!kept) return undefined;
  if (kept.islev !== name || kept.uid !== caller.uid) throw refusals.badRequest();
  return kept.cevap as Fields;
}

interface Recorded {
  name: string;
  requestId: string | undefined;
  caller: Caller;
  keepsAnswer: boolean;
}

/** What a call changes is written down with whose it was: the hosted cloud tells triggers only that a function wrote. */
function withRecord(
  { writes = [], messages, answer = { ok: true } }: Answer,
  { name, requestId, caller, keepsAnswer }: Recorded,
): Outcome {
  if (!requestId || writes.length === 0) return { writes, messages };
  const record = {
    islev: name,
    uid: caller.uid,
    ...(keepsAnswer && { cevap: answer }),
    zaman: serverTime,
    yazilan: writes.map((write) => write.path),
  };
  return { writes: [...writes, { path: keptPath(requestId, caller), set: record }], messages };
}
