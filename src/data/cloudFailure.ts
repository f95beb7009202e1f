/** A failure of one of the cloud's clients, its code without the client's name before it. */
interface CloudFailure {
  client: string;
  code: string;
  message: string;
}

/** Undefined for anything that no cloud client has thrown. */
export function cloudFailure(error: unknown): CloudFailure | undefined {
  if (!(error instanceof Error) || !('code' in error) || typeof error.code !== 'string') return undefined;
  const slash = error.code.indexOf('/');
  const client = slash < 0 ? 'firestore' : error.code.slice(0, slash);
  const code = error.code.slice(slash + 1);
  // This client adds the HTTP status to what the server said.
  const message = error.message.replace(/\s*\[\d+\]\s*$/, '').trim();
  // A function that can't be reached fails as "internal", with nothing but that word.
  if (client === 'functions' && code === 'internal' && message === 'internal')
    return { client, code: 'unavailable', message: '' };
  return { client, code, message };
}

export class TimeOut extends Error {}

/** A list that this phone never had, while the server can't be reached: nobody knows what is in it. */
export class NeverRead extends Error {
  readonly code = 'unavailable';
}

/** Fails with `TimeOut` when the work takes longer; the work itself goes on. */
export async function within<T>(seconds: number, work: Promise<T>): Promise<T> {
  let timer: ReturnType<typeof setTimeout> | undefined;
  const limit = new Promise<never>((_, fail) => {
    timer = setTimeout(() => fail(new TimeOut(`no answer within ${seconds} s`)), seconds * 1000);
  });
  try {
    return await Promise.race([work, limit]);
  } finally {
    clearTimeout(timer);
  }
}
