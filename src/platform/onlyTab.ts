import { randomHex } from '#/platform/random';

const answers = new Map<string, Promise<boolean>>();

/**
 * Two open tabs share what the browser keeps, and each would overwrite what the other has just written. The
 * first to ask for a name has it until it closes; the others get false, and may ask again.
 */
export function isOnlyTabWith(name: string): Promise<boolean> {
  const asked = answers.get(name) ?? take(name);
  answers.set(name, asked);
  const mayAskAgain = () => void answers.delete(name);
  asked.then((isMine) => isMine || mayAskAgain(), mayAskAgain);
  return asked;
}

function take(name: string): Promise<boolean> {
  if (globalThis.navigator?.locks) return takeLock(name);
  return globalThis.document ? askOtherTabs(name) : Promise.resolve(true);
}

const takeLock = (name: string) =>
  new Promise<boolean>((answer, fail) => {
    const hold = (lock: Lock | null) => {
      answer(lock !== null);
      return lock ? new Promise<void>(() => {}) : undefined;
    };
    navigator.locks.request(name, { ifAvailable: true }, hold).catch(fail);
  });

/** A busy tab answers late. */
const patience = 1500;

/** Without TLS, as in the workshop's network, browsers have no locks: there whoever has the name says so himself. */
export function askOtherTabs(name: string): Promise<boolean> {
  const channel = new BroadcastChannel(name);
  // Of two that ask at the same time the first gets it.
  const own = `${Date.now()}.${randomHex(8)}`;
  let isMine = false;
  return new Promise((answer) => {
    const end = setTimeout(() => {
      isMine = true;
      answer(true);
    }, patience);
    channel.onmessage = ({ data }: MessageEvent<{ asks?: string; refused?: string }>) => {
      if (data.asks && (isMine || own < data.asks)) channel.postMessage({ refused: data.asks });
      if (data.refused !== own) return;
      clearTimeout(end);
      channel.close();
      answer(false);
    };
    channel.postMessage({ asks: own });
  });
}
