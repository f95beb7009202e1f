import { cloudFailure, TimeOut, within } from '#/data/cloudFailure';
import { callFunction } from '#/data/cloudFunctions';
import { callableErrorText } from '#/data/errorTexts';
import { showSnackMessage } from '#/kit/dialogs/showSnackMessage';
import { whileBusy } from '#/kit/dialogs/whileBusy';
import type { Calls, Sent } from '#/model/calls';

interface TeamCall {
  /** Takes what is wrong with the typed user name; without it the message bar tells. */
  onUserNameProblem?: (problem: string) => void;
  /** A repeated call sends it again: then it is done once. */
  requestId?: string;
  /** Offered when nobody knows whether the call arrived. */
  tryAgain?: () => void;
}

/** Gives the function's answer; undefined when it failed, which the person has then been told. */
export const callTeamFunctionQuietly = <Name extends keyof Calls>(
  name: Name,
  request: Sent<Name>,
  options: TeamCall = {},
) => reportFailure(call(name, request, options), options);

/** `callTeamFunctionQuietly` with the screen covered meanwhile. */
export const callTeamFunction = <Name extends keyof Calls>(
  name: Name,
  request: Sent<Name>,
  busyText: string,
  options: TeamCall = {},
) => reportFailure(whileBusy(busyText, call(name, request, options)), options);

/** The client's own limit doesn't count the renewal of the sign-in before the call. */
const call = <Name extends keyof Calls>(name: Name, request: Sent<Name>, { requestId }: TeamCall) =>
  within(70, callFunction(name, request, { requestId }));

async function reportFailure<Answer>(
  answer: Promise<Answer>,
  { onUserNameProblem, tryAgain }: TeamCall,
): Promise<Answer | undefined> {
  try {
    return await answer;
  } catch (error) {
    const problem = onUserNameProblem && teamFieldErrorOf(error);
    if (problem) onUserNameProblem(problem);
    else if (tryAgain && hasUnknownOutcome(error)) {
      showSnackMessage(callableErrorText(error), 'Yeniden dene', tryAgain);
    } else showSnackMessage(callableErrorText(error));
    return undefined;
  }
}

const hasUnknownOutcome = (error: unknown) =>
  error instanceof TimeOut || ['unavailable', 'deadline-exceeded'].includes(cloudFailure(error)?.code ?? '');

const userNameProblems = [
  'Bu kullanıcı adı alınmış.',
  'Kullanıcı adı 3-30 karakter olur; küçük harf, rakam, nokta ve alt çizgi kullanılır, harfle başlar.',
  'Kullanıcı adı nokta ile bitmez, iki nokta yan yana gelmez.',
];

/** The server's refusal when it belongs under the user name: the server says so, an older one by its words alone. */
export function teamFieldErrorOf(error: unknown): string | undefined {
  if (cloudFailure(error)?.client !== 'functions') return undefined;
  const text = callableErrorText(error);
  const { details } = error as { details?: { alan?: unknown } | null };
  return details?.alan === 'kullaniciAdi' || userNameProblems.includes(text) ? text : undefined;
}
