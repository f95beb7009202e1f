import { randomUUID } from 'node:crypto';
import type {
  AccountStore,
  StoredAccount,
  StoredFactor,
  StoredSession,
} from '#cloud/local/auth/accountStore';
import { isEmail, isWeakPassword, normalizeEmail } from '#cloud/local/auth/emailAndPassword';
import { FailedSignIns } from '#cloud/local/auth/failedSignIns';
import { hashPassword, passwordMatches } from '#cloud/local/auth/passwords';
import { SignInRefusal } from '#cloud/local/auth/signInRefusal';
import { type Tokens, tokenLifetime } from '#cloud/local/auth/tokens';
import { acceptedStep, codeLength, newTotpSecret, stepSeconds } from '#cloud/local/auth/totp';
import { limits } from '#cloud/local/limits';

/** Seconds after which changing the password or setting up an authenticator app asks for the password again. */
const recently = 5 * 60;
/** Seconds to type the code of the second factor, or to set up an authenticator app. */
const patience = 60 * 60;

type Request = { [key: string]: unknown };

const textOf = (request: Request, key: string) => {
  const value = request[key];
  return typeof value === 'string' ? value : '';
};
const nameOf = (request: Request) => textOf(request, 'displayName').slice(0, limits.accountName);
const mapOf = (request: Request, key: string) => (request[key] ?? {}) as Request;

/** What the phone's sign-in library asks, by the last part of the address. */
export function clientCalls(store: AccountStore, tokens: Tokens, now: () => number) {
  const failures = new FailedSignIns(now);
  const seconds = () => Math.floor(now() / 1000);

  function startSession(account: StoredAccount, confirmed: 0 | 1): StoredSession {
    store.endUnconfirmedSessions(account.uid, seconds() - patience);
    const session = {
      id: randomUUID(),
      uid: account.uid,
      signedInAt: seconds(),
      factorId: null,
      confirmed,
    };
    store.saveSession(session);
    if (confirmed) store.save({ ...account, signedInAt: now() });
    return session;
  }

  const sessionAnswer = (account: StoredAccount, session: StoredSession) => ({
    idToken: tokens.identity(session, account.email, account.name),
    refreshToken: tokens.forSession('refresh', session.id),
    expiresIn: String(tokenLifetime),
  });
  const whoAnswer = ({ uid, email, name }: StoredAccount) => ({ localId: uid, email, displayName: name });
  const factorAnswer = (factor: StoredFactor) => ({
    mfaEnrollmentId: factor.id,
    displayName: factor.name,
    enrolledAt: new Date(factor.startedAt).toISOString(),
    totpInfo: {},
  });

  /** The account and session of somebody who is signed in. */
  function caller(request: Request, options: { signedInRecently?: boolean } = {}) {
    const signedIn = tokens.readIdentity(textOf(request, 'idToken'));
    if (!signedIn) throw new SignInRefusal('INVALID_ID_TOKEN');
    const account = store.byUid(signedIn.uid);
    if (!account) throw new SignInRefusal('USER_NOT_FOUND');
    if (account.disabled) throw new SignInRefusal('USER_DISABLED');
    const session = store.session(String(signedIn.claims.sid));
    if (!session) throw new SignInRefusal('TOKEN_EXPIRED');
    if (options.signedInRecently && seconds() - session.signedInAt > recently) {
      throw new SignInRefusal('CREDENTIAL_TOO_OLD_LOGIN_AGAIN');
    }
    return { account, session };
  }

  async function newPassword(request: Request): Promise<string> {
    const password = textOf(request, 'password');
    if (isWeakPassword(password)) {
      throw new SignInRefusal('WEAK_PASSWORD : Password should be at least 6 characters');
    }
    return hashPassword(password);
  }

  /** Remembers the step, so that the code can't be used again. */
  function useCode(factor: StoredFactor, request: Request): void {
    const code = textOf(mapOf(request, 'totpVerificationInfo'), 'verificationCode');
    const lastStep = acceptedStep(factor.secret, code, now(), factor.lastStep);
    if (lastStep === undefined) throw new SignInRefusal('INVALID_CODE');
    store.saveFactor({ ...factor, lastStep, confirmed: 1 });
  }

  return {
    async signInWithPassword(request: Request, device: string) {
      const email = normalizeEmail(textOf(request, 'email'));
      if (!isEmail(email)) throw new SignInRefusal('INVALID_LOGIN_CREDENTIALS');
      const attempt = { email, device };
      if (!failures.begin(attempt)) throw new SignInRefusal('TOO_MANY_ATTEMPTS_TRY_LATER');
      const stored = store.byEmail(email)?.password;
      const matches = await passwordMatches(textOf(request, 'password'), stored);
      const account = store.byEmail(email);
      // It may have been changed while we were calculating: then the old one opens nothing any more.
      if (!matches || !account || account.password !== stored) {
        throw new SignInRefusal('INVALID_LOGIN_CREDENTIALS');
      }
      failures.takeBack(attempt);
      if (account.disabled) throw new SignInRefusal('USER_DISABLED');

      const factors = store.factors(account.uid);
      if (factors.length) {
        const session = startSession(account, 0);
        return {
          ...whoAnswer(account),
          mfaPendingCredential: tokens.forSession('pending', session.id),
          mfaInfo: factors.map(factorAnswer),
        };
      }
      failures.forgive(attempt);
      return {
        ...whoAnswer(account),
        registered: true,
        ...sessionAnswer(account, startSession(account, 1)),
      };
    },

    async finishSignInWithCode(request: Request, device: string) {
      const id = tokens.readSession('pending', textOf(request, 'mfaPendingCredential'));
      const session = id && store.session(id);
      if (!session || session.confirmed || seconds() - session.signedInAt > patience) {
        throw new SignInRefusal('INVALID_MFA_PENDING_CREDENTIAL');
      }
      const account = store.byUid(session.uid)!;
      const factor = store.factors(account.uid).find((one) => one.id === request.mfaEnrollmentId);
      if (!factor) throw new SignInRefusal('MFA_ENROLLMENT_NOT_FOUND');
      const attempt = { email: account.email, device };
      if (!failures.beginCode(attempt)) throw new SignInRefusal('TOO_MANY_ATTEMPTS_TRY_LATER');
      useCode(factor, request);
      failures.takeBack(attempt);
      failures.forgive(attempt);
      if (account.disabled) throw new SignInRefusal('USER_DISABLED');
      const confirmed: StoredSession = {
        ...session,
        signedInAt: seconds(),
        factorId: factor.id,
        confirmed: 1,
      };
      store.saveSession(confirmed);
      store.save({ ...account, signedInAt: now() });
      return sessionAnswer(account, confirmed);
    },

    async lookup(request: Request) {
      const { account } = caller(request);
      const factors = store.factors(account.uid);
      const user = {
        ...whoAnswer(account),
        emailVerified: false,
        passwordHash: 'x',
        providerUserInfo: [{ providerId: 'password', rawId: account.email, email: account.email }],
        createdAt: String(account.createdAt),
        lastLoginAt: String(account.signedInAt),
        ...(factors.length && { mfaInfo: factors.map(factorAnswer) }),
      };
      return { users: [user] };
    },

    /** Changes the password, the name shown, or both. */
    async update(request: Request, device: string) {
      if ('email' in request) throw new SignInRefusal('OPERATION_NOT_ALLOWED');
      const who = () => caller(request, { signedInRecently: 'password' in request });
      // Before the password is worked out, which takes long; and after it, since much can have changed.
      const { email } = who().account;
      let password: string | undefined;
      if ('password' in request) {
        if (!failures.begin({ email, device })) throw new SignInRefusal('TOO_MANY_ATTEMPTS_TRY_LATER');
        password = await newPassword(request);
      }
      const { account, session } = who();
      const name = 'displayName' in request ? nameOf(request) : account.name;
      const changed = { ...account, name, password: password ?? account.password };
      store.save(changed);
      if (password) store.endSessions(account.uid, session.id);
      return { ...whoAnswer(changed), ...sessionAnswer(changed, session) };
    },

    async startEnrolment(request: Request) {
      const { account } = caller(request, { signedInRecently: true });
      if (store.factors(account.uid).length >= limits.authenticators) {
        throw new SignInRefusal('SECOND_FACTOR_LIMIT_EXCEEDED');
      }
      store.forgetUnfinishedFactors(account.uid);
      const factor: StoredFactor = {
        id: randomUUID(),
        uid: account.uid,
        name: '',
        secret: newTotpSecret(),
        lastStep: 0,
        startedAt: now(),
        confirmed: 0,
      };
      store.saveFactor(factor);
      return {
        totpSessionInfo: {
          sharedSecretKey: factor.secret,
          verificationCodeLength: codeLength,
          hashingAlgorithm: 'SHA1',
          periodSec: stepSeconds,
          sessionInfo: factor.id,
          finalizeEnrollmentTime: new Date(factor.startedAt + patience * 1000).toISOString(),
        },
      };
    },

    async finishEnrolment(request: Request) {
      const { account, session } = caller(request);
      const factor = store.factor(textOf(mapOf(request, 'totpVerificationInfo'), 'sessionInfo'));
      if (factor?.uid !== account.uid || factor.confirmed) throw new SignInRefusal('INVALID_SESSION_INFO');
      if (now() - factor.startedAt > patience * 1000) throw new SignInRefusal('SESSION_EXPIRED');
      useCode({ ...factor, name: nameOf(request) }, request);
      const confirmed = { ...session, factorId: factor.id };
      store.saveSession(confirmed);
      return { ...sessionAnswer(account, confirmed), totpAuthInfo: {} };
    },

    async refresh(request: Request) {
      const id = tokens.readSession('refresh', textOf(request, 'refresh_token'));
      const session = id && store.session(id);
      if (!session) throw new SignInRefusal('TOKEN_EXPIRED');
      const account = store.byUid(session.uid)!;
      if (account.disabled) throw new SignInRefusal('USER_DISABLED');
      const { idToken, refreshToken, expiresIn } = sessionAnswer(account, session);
      return {
        access_token: idToken,
        id_token: idToken,
        refresh_token: refreshToken,
        expires_in: expiresIn,
        token_type: 'Bearer',
        user_id: account.uid,
      };
    },
  };
}
export type ClientCalls = ReturnType<typeof clientCalls>;
