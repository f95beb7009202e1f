import Database from 'better-sqlite3';
import { afterAll, beforeAll, beforeEach, describe, expect, test } from 'vitest';
import { openAccounts } from '#cloud/local/auth/openAccounts';
import { stepAt, totpCode } from '#cloud/local/auth/totp';
import { listen } from '#cloud/local/http/listen';

const ali = { email: 'ali@ortafel.test', password: 'kombi-2026' };
const appSecret = 'GEZDGNBVGY3TQOJQGEZDGNBVGY3TQOJQ';
const minute = 60_000;

let now = Date.UTC(2026, 11, 30, 9);
const service = openAccounts(new Database(':memory:'), { secret: 'test', now: () => now });
const { accounts, verifyToken } = service;
let server: Awaited<ReturnType<typeof listen>>;
beforeAll(async () => {
  server = await listen([service.route], { port: 0, host: '127.0.0.1' });
});
afterAll(() => server.close());

async function ask(call: string, request: object, device = '192.168.1.5') {
  const address = `${server.url}/identitytoolkit.googleapis.com/${call}`;
  // As a proxy on the server's machine tells who asks.
  const headers = { 'x-forwarded-for': `10.0.0.1, ${device}` };
  const response = await fetch(address, { method: 'POST', headers, body: JSON.stringify(request) });
  const answer = await response.json();
  return response.ok ? answer : `${response.status} ${answer.error.message}`;
}
async function refresh(refreshToken: string) {
  const body = new URLSearchParams({ grant_type: 'refresh_token', refresh_token: refreshToken });
  const response = await fetch(`${server.url}/securetoken.googleapis.com/v1/token`, { method: 'POST', body });
  const answer = await response.json();
  return response.ok ? answer : `${response.status} ${answer.error.message}`;
}
const signIn = (who: object, device?: string) => ask('v1/accounts:signInWithPassword', who, device);

let uid = '';
beforeEach(async () => {
  now += 60 * minute;
  if (uid) await accounts.deleteUser(uid);
  ({ uid } = await accounts.createUser(ali));
});

test('refusals have the words that the client knows', async () => {
  const { idToken } = await signIn(ali);
  const code = { verificationCode: '123456' };
  const cases: [string, object, string][] = [
    ['v1/accounts:signInWithPassword', { ...ali, password: 'Kombi-2026' }, 'INVALID_LOGIN_CREDENTIALS'],
    ['v1/accounts:signInWithPassword', { ...ali, email: 'veli@ortafel.test' }, 'INVALID_LOGIN_CREDENTIALS'],
    ['v1/accounts:signInWithPassword', { email: [], password: {} }, 'INVALID_LOGIN_CREDENTIALS'],
    ['v1/accounts:lookup', {}, 'INVALID_ID_TOKEN'],
    ['v1/accounts:update', { idToken, password: 'kısa' }, 'WEAK_PASSWORD : '],
    ['v2/accounts/mfaSignIn:finalize', { totpVerificationInfo: code }, 'INVALID_MFA_PENDING_CREDENTIAL'],
    ['v2/accounts/mfaEnrollment:finalize', { idToken, totpVerificationInfo: code }, 'INVALID_SESSION_INFO'],
    // It would stay in the memory until his password is worked out.
    ['v1/accounts:signInWithPassword', { ...ali, more: 'x'.repeat(8192) }, 'The request is larger than 8192'],
  ];
  for (const [call, request, message] of cases) {
    expect(await ask(call, request), `${call} ${JSON.stringify(request)}`).toContain(`400 ${message}`);
  }
  // Nobody takes a user name for himself.
  expect(await ask('v1/accounts:signUp', { ...ali, email: 'veli@ortafel.test' })).toMatch(/^404/);
});

test('an account keeps five authenticator apps, and no name that makes each answer long', async () => {
  const { idToken } = await signIn(ali);
  const start = async () => {
    const answer = await ask('v2/accounts/mfaEnrollment:start', { idToken });
    return answer.totpSessionInfo ?? answer;
  };
  const finish = ({ sessionInfo, sharedSecretKey }: { [key: string]: string }) => {
    const verificationCode = totpCode(sharedSecretKey!, stepAt(now));
    const totpVerificationInfo = { sessionInfo, verificationCode };
    const displayName = 'x'.repeat(7000);
    return ask('v2/accounts/mfaEnrollment:finalize', { idToken, displayName, totpVerificationInfo });
  };
  const begun = await start();
  for (let turn = 0; turn < 5; turn++) expect(await finish(await start())).toHaveProperty('idToken');
  expect(await finish(begun)).toBe('400 INVALID_SESSION_INFO');
  expect(await start()).toBe('400 SECOND_FACTOR_LIMIT_EXCEEDED');

  await ask('v1/accounts:update', { idToken, displayName: 'x'.repeat(7000) });
  const { users } = await ask('v1/accounts:lookup', { idToken });
  expect(users[0].mfaInfo).toHaveLength(5);
  expect(JSON.stringify(users).length).toBeLessThan(2000);
});

describe('tokens', () => {
  test('say who somebody is, for one hour', async () => {
    const { idToken, localId } = await signIn(ali);
    expect(localId).toBe(uid);
    expect(verifyToken(idToken)).toMatchObject({
      uid,
      email: ali.email,
      signedInAt: now / 1000,
      secondFactor: undefined,
    });
    now += 60 * minute;
    expect(verifyToken(idToken)).toBeUndefined();
  });

  test('are refused when anything about them was made by others', async () => {
    const { idToken, refreshToken } = await signIn(ali);
    const [head, body, signature] = idToken.split('.');
    const encode = (value: object) => Buffer.from(JSON.stringify(value)).toString('base64url');
    const claims = JSON.parse(Buffer.from(body, 'base64url').toString());
    const unsigned = encode({ alg: 'none', typ: 'JWT' });
    const stranger = openAccounts(new Database(':memory:'), { secret: 'other', now: () => now });
    const forged = [
      `${head}.${encode({ ...claims, sub: 'somebody else' })}.${signature}`,
      `${unsigned}.${body}.`,
      `${unsigned}.${body}.${signature}`,
      `${head}.${body}.`,
      `${head}.${body}`,
      `${idToken}.`,
      `${idToken.slice(0, -2)}xx`,
      refreshToken,
      '',
    ];
    for (const token of forged) expect(verifyToken(token), token).toBeUndefined();
    expect(verifyToken(idToken)).toBeDefined();
    expect(stranger.verifyToken(idToken)).toBeUndefined();
    expect(await refresh(idToken)).toBe('400 TOKEN_EXPIRED');
  });

  test('are renewed until the session is closed', async () => {
    const signedInAt = now / 1000;
    const { refreshToken } = await signIn(ali);
    now += 30 * 24 * 60 * minute;
    const renewed = await refresh(refreshToken);
    expect(verifyToken(renewed.id_token)).toMatchObject({ uid, signedInAt });

    await accounts.updateUser(uid, { disabled: true });
    expect(await refresh(refreshToken)).toBe('400 USER_DISABLED');
    expect(await signIn(ali)).toBe('400 USER_DISABLED');
    expect(await signIn({ ...ali, password: 'guessed' })).toBe('400 INVALID_LOGIN_CREDENTIALS');
    await accounts.updateUser(uid, { disabled: false });

    await accounts.revokeRefreshTokens(uid);
    expect(await refresh(refreshToken)).toBe('400 TOKEN_EXPIRED');
    expect(await ask('v1/accounts:lookup', { idToken: renewed.id_token })).toBe('400 TOKEN_EXPIRED');

    const { idToken: last } = await signIn(ali);
    await accounts.deleteUser(uid);
    expect(await ask('v1/accounts:lookup', { idToken: last })).toBe('400 USER_NOT_FOUND');
    ({ uid } = await accounts.createUser(ali));
  });
});

test('guessing is slowed down for the address, also when all guesses come at once', async () => {
  const guess = () => signIn({ ...ali, password: 'guessed' });
  const answers = await Promise.all(Array.from({ length: 14 }, guess));
  expect(answers.filter((answer) => answer === '400 INVALID_LOGIN_CREDENTIALS')).toHaveLength(10);
  expect(await signIn(ali)).toBe('400 TOO_MANY_ATTEMPTS_TRY_LATER');
  now += 5 * minute;
  expect(await signIn(ali)).toMatchObject({ localId: uid });
  // A person who got in begins anew.
  for (let turn = 0; turn < 9; turn++) await guess();
  expect(await signIn(ali)).toMatchObject({ localId: uid });
  expect(await guess()).toBe('400 INVALID_LOGIN_CREDENTIALS');
});

test('new passwords are counted too, since each takes as long', async () => {
  const { idToken } = await signIn(ali);
  const update = (change: object) => ask('v1/accounts:update', { idToken, ...change });
  const answers = await Promise.all(
    Array.from({ length: 12 }, (_, n) => update({ password: `another ${n}` })),
  );
  expect(answers.filter((answer) => answer === '400 TOO_MANY_ATTEMPTS_TRY_LATER')).toHaveLength(2);
  expect(await update({ displayName: 'Ali' })).toMatchObject({ displayName: 'Ali' });
});

test('ten wrong passwords from another device don’t keep the person out', async () => {
  const guess = () => signIn({ ...ali, password: 'guessed' }, '192.168.1.66');
  await Promise.all(Array.from({ length: 10 }, guess));
  expect(await signIn(ali, '192.168.1.66')).toBe('400 TOO_MANY_ATTEMPTS_TRY_LATER');
  expect(await signIn(ali)).toMatchObject({ localId: uid });
});

test('codes of the second factor can be guessed no longer than passwords', async () => {
  accounts.enrolAuthenticator(uid, appSecret);
  const tryCode = async (verificationCode: string) => {
    const pending = await signIn(ali);
    if (typeof pending === 'string') return pending;
    const { mfaPendingCredential, mfaInfo } = pending;
    expect(pending).not.toHaveProperty('idToken');
    const factor = { mfaPendingCredential, mfaEnrollmentId: mfaInfo[0].mfaEnrollmentId };
    return ask('v2/accounts/mfaSignIn:finalize', { ...factor, totpVerificationInfo: { verificationCode } });
  };
  const good = () => totpCode(appSecret, stepAt(now));
  expect(verifyToken((await tryCode(good())).idToken)?.secondFactor).toBe('totp');
  expect(await tryCode(good()), 'used before').toBe('400 INVALID_CODE');
  for (let turn = 1; turn < 10; turn++) expect(await tryCode('000000')).toBe('400 INVALID_CODE');
  now += minute;
  expect(await tryCode(good())).toBe('400 TOO_MANY_ATTEMPTS_TRY_LATER');
});

test('a half finished sign-in opens nothing and ends with the password', async () => {
  accounts.enrolAuthenticator(uid, appSecret);
  const { mfaPendingCredential, mfaInfo } = await signIn(ali);
  expect(await refresh(mfaPendingCredential)).toBe('400 TOKEN_EXPIRED');
  await accounts.updateUser(uid, { password: 'another one' });
  const answer = await ask('v2/accounts/mfaSignIn:finalize', {
    mfaPendingCredential,
    mfaEnrollmentId: mfaInfo[0].mfaEnrollmentId,
    totpVerificationInfo: { verificationCode: totpCode(appSecret, stepAt(now)) },
  });
  expect(answer).toBe('400 INVALID_MFA_PENDING_CREDENTIAL');
});

test('what changes an account for good asks for a fresh sign-in', async () => {
  const { idToken } = await signIn(ali);
  now += 6 * minute;
  const refused = '400 CREDENTIAL_TOO_OLD_LOGIN_AGAIN';
  expect(await ask('v1/accounts:update', { idToken, password: 'another one' })).toBe(refused);
  expect(await ask('v2/accounts/mfaEnrollment:start', { idToken })).toBe(refused);
  expect(await ask('v1/accounts:update', { idToken, displayName: 'Ali' })).toMatchObject({
    displayName: 'Ali',
  });
});

test('the server side refuses with the codes of the hosted client', async () => {
  const missing = { code: 'auth/user-not-found' };
  await expect(accounts.createUser(ali)).rejects.toMatchObject({ code: 'auth/email-already-exists' });
  await expect(accounts.createUser({ uid, email: 'a@b.c' })).rejects.toMatchObject({
    code: 'auth/uid-already-exists',
  });
  await expect(accounts.createUser({ email: 'ali' })).rejects.toMatchObject({ code: 'auth/invalid-email' });
  await expect(accounts.updateUser(uid, { password: '12345' })).rejects.toMatchObject({
    code: 'auth/invalid-password',
  });
  await expect(accounts.getUserByEmail('veli@ortafel.test')).rejects.toMatchObject(missing);
  await expect(accounts.deleteUser('nobody')).rejects.toMatchObject(missing);
  expect(await accounts.getUserByEmail('Ali@Ortafel.test')).toEqual({ uid, email: ali.email });
});

test('a restored account has its old uid and no password until one is set', async () => {
  const restored = { uid: 'old-uid', email: 'eski@ortafel.test' };
  await accounts.createUser(restored);
  expect(await signIn({ email: restored.email, password: '' })).toBe('400 INVALID_LOGIN_CREDENTIALS');
  await accounts.updateUser(restored.uid, { password: 'yeni-sifre' });
  expect(await signIn({ email: restored.email, password: 'yeni-sifre' })).toMatchObject({
    localId: 'old-uid',
  });
});
