import { openSignatures } from '#cloud/local/auth/signatures';
import type { Micros } from '#cloud/local/documents/types';

/** The moment of which a client has a list: it keeps the token with the list, and comes back with it. */
export function openResumeTokens(secret: string) {
  const { sign, isSigned } = openSignatures(secret);
  let newest = { time: 0, token: '' };
  return {
    tokenOf(time: Micros): string {
      // Everybody who hears of a commit gets the same one.
      if (newest.time !== time) {
        const text = `${time}.${sign('list', String(time))}`;
        newest = { time, token: Buffer.from(text).toString('base64') };
      }
      return newest.token;
    },
    /** `isOurs`: only this server, or one of which it has the data, can have named the moment. */
    read(token: unknown): { time: Micros; isOurs: boolean } {
      const [time = '', signature = ''] = Buffer.from(String(token), 'base64').toString().split('.');
      return { time: Number(time), isOurs: isSigned('list', time, signature) };
    },
  };
}
export type ResumeTokens = ReturnType<typeof openResumeTokens>;
