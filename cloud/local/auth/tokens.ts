import { randomUUID } from 'node:crypto';
import { openSignatures } from '#cloud/local/auth/signatures';
import type { SignedIn } from '#cloud/local/signedIn';

export const tokenLifetime = 3600;

/** What an identity token is made from. Times in seconds since 1970. */
export interface Session {
  id: string;
  uid: string;
  signedInAt: number;
  /** The authenticator app that confirmed the sign-in. */
  factorId: string | null;
}

const encode = (value: unknown) => Buffer.from(JSON.stringify(value)).toString('base64url');
const header = encode({ alg: 'HS256', typ: 'JWT' });

/** Signs and reads what people carry to prove who they are. */
export function openTokens(secret: string, now: () => number) {
  const { sign, isSigned } = openSignatures(secret);

  return {
    identity(session: Session, email: string, name: string): string {
      const issuedAt = Math.floor(now() / 1000);
      const factor = session.factorId
        ? { sign_in_second_factor: 'totp', second_factor_identifier: session.factorId }
        : {};
      const claims = {
        sub: session.uid,
        user_id: session.uid,
        email,
        email_verified: false,
        ...(name && { name }),
        auth_time: session.signedInAt,
        iat: issuedAt,
        exp: issuedAt + tokenLifetime,
        sid: session.id,
        // Without it two tokens of one second are equal; the client then drops the answer that brought the second.
        jti: randomUUID(),
        firebase: { identities: { email: [email] }, sign_in_provider: 'password', ...factor },
      };
      const text = `${header}.${encode(claims)}`;
      return `${text}.${sign('identity', text)}`;
    },

    readIdentity(token: string): SignedIn | undefined {
      const [head, body, signature, ...more] = token.split('.');
      // Our own header and no other: it names the algorithm, which is nothing for the sender to choose.
      if (head !== header || !body || !signature || more.length) return undefined;
      if (!isSigned('identity', `${head}.${body}`, signature)) return undefined;
      const claims = JSON.parse(Buffer.from(body, 'base64url').toString('utf8'));
      if (claims.exp * 1000 <= now()) return undefined;
      return {
        uid: claims.sub,
        email: claims.email,
        signedInAt: claims.auth_time,
        secondFactor: claims.firebase.sign_in_second_factor,
        claims,
      };
    },

    /** Proves the possession of a session, or of one that still waits for its second factor. */
    forSession: (kind: 'refresh' | 'pending', id: string) => `${id}.${sign(kind, id)}`,

    readSession(kind: 'refresh' | 'pending', token: string): string | undefined {
      const [id = '', signature = ''] = token.split('.');
      return isSigned(kind, id, signature) ? id : undefined;
    },
  };
}
export type Tokens = ReturnType<typeof openTokens>;
