import Database from 'better-sqlite3';
import { deleteApp, type FirebaseApp, initializeApp } from 'firebase/app';
import {
  type Auth,
  connectAuthEmulator,
  EmailAuthProvider,
  getMultiFactorResolver,
  initializeAuth,
  inMemoryPersistence,
  type MultiFactorError,
  multiFactor,
  reauthenticateWithCredential,
  signInWithEmailAndPassword,
  signOut,
  TotpMultiFactorGenerator,
  updatePassword,
} from 'firebase/auth';
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { openAccounts } from '#cloud/local/auth/openAccounts';
import { stepAt, totpCode } from '#cloud/local/auth/totp';
import { listen } from '#cloud/local/http/listen';

/** The phone's own sign-in library against the service. */
let now = Date.now();
let database: Database.Database;
let service: ReturnType<typeof openAccounts>;
let server: Awaited<ReturnType<typeof listen>>;
const apps: FirebaseApp[] = [];
beforeEach(async () => {
  database = new Database(':memory:');
  service = openAccounts(database, { secret: 'test', now: () => now });
  server = await listen([service.route], { port: 0, host: '127.0.0.1' });
});
afterEach(async () => {
  await Promise.all(apps.splice(0).map(deleteApp));
  await server.close();
});

function openPhone(): Auth {
  const app = initializeApp({ apiKey: 'local', projectId: 'ortafel' }, `phone ${apps.length}`);
  apps.push(app);
  const auth = initializeAuth(app, { persistence: inMemoryPersistence });
  connectAuthEmulator(auth, server.url, { disableWarnings: true });
  return auth;
}

test('changing the password closes the other phones and leaves this one signed in', async () => {
  const ayse = ['ayse@ortafel.test', 'eski-sifre-1'] as const;
  await service.accounts.createUser({ email: ayse[0], password: ayse[1] });
  const mine = openPhone();
  const other = openPhone();
  await signInWithEmailAndPassword(other, ...ayse);
  const { user } = await signInWithEmailAndPassword(mine, ...ayse);
  expect(user.email).toBe(ayse[0]);

  now += 10 * 60_000;
  await expect(updatePassword(user, 'yeni-sifre-1')).rejects.toMatchObject({
    code: 'auth/requires-recent-login',
  });
  await reauthenticateWithCredential(user, EmailAuthProvider.credential(...ayse));
  await updatePassword(user, 'yeni-sifre-1');

  expect(mine.currentUser).toBe(user);
  expect(service.verifyToken(await user.getIdToken(true))).toMatchObject({ uid: user.uid });
  await expect(other.currentUser?.getIdToken(true)).rejects.toMatchObject({
    code: 'auth/user-token-expired',
  });
  await expect(signInWithEmailAndPassword(other, ...ayse)).rejects.toMatchObject({
    code: 'auth/invalid-credential',
  });
});

test('an authenticator app is enrolled and from then on asked for', async () => {
  const phone = openPhone();
  const administrator = ['yonetici@ortafel.test', 'yonetici-1'] as const;
  await service.accounts.createUser({ email: administrator[0], password: administrator[1] });
  const { user } = await signInWithEmailAndPassword(phone, ...administrator);
  const secret = await TotpMultiFactorGenerator.generateSecret(await multiFactor(user).getSession());
  const code = () => totpCode(secret.secretKey, stepAt(now));
  const enrolment = TotpMultiFactorGenerator.assertionForEnrollment(secret, code());
  await multiFactor(user).enroll(enrolment, 'Telefon');
  expect(multiFactor(user).enrolledFactors).toMatchObject([{ factorId: 'totp', displayName: 'Telefon' }]);
  await signOut(phone);

  now += 30_000;
  const halted: MultiFactorError = await signInWithEmailAndPassword(phone, ...administrator).catch(
    (error) => error,
  );
  expect(halted.code).toBe('auth/multi-factor-auth-required');
  const resolver = getMultiFactorResolver(phone, halted);
  const answer = (digits: string) =>
    resolver.resolveSignIn(TotpMultiFactorGenerator.assertionForSignIn(resolver.hints[0]!.uid, digits));
  await expect(answer('000000')).rejects.toMatchObject({ code: 'auth/invalid-verification-code' });
  const signedIn = await answer(code());
  expect(signedIn.user.uid).toBe(user.uid);
  expect((await signedIn.user.getIdTokenResult()).signInSecondFactor).toBe('totp');
});

test('a failure of the server signs nobody out', async () => {
  const phone = openPhone();
  await service.accounts.createUser({ email: 'depo@ortafel.test', password: 'depo-123' });
  const { user } = await signInWithEmailAndPassword(phone, 'depo@ortafel.test', 'depo-123');
  const log = vi.spyOn(console, 'error').mockImplementation(() => {});
  database.close();
  await expect(user.reload()).rejects.toMatchObject({ code: 'auth/network-request-failed' });
  await phone.updateCurrentUser(user);
  expect(phone.currentUser?.uid).toBe(user.uid);
  expect(log).toHaveBeenCalled();
  log.mockRestore();
});
