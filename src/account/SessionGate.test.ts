import { Subject } from 'rxjs';
import { beforeEach, expect, test, vi } from 'vitest';
import { SessionGate } from '#/account/SessionGate';
import type { UserRecord } from '#/model/user';
import type { Fields } from '#/model/writes';

type Found = { fields: Fields | undefined; fromCache: boolean };
const settled = () => new Promise((resolve) => setTimeout(resolve));

function gateWith() {
  const documents: Record<string, Subject<Found>> = {};
  const watches: Subject<Found>[] = [];
  const server: Record<string, Fields> = {};
  const said: string[] = [];
  const sessions: { person: UserRecord; business: UserRecord; disposed: boolean }[] = [];
  let closesPages = true;
  let heldPageCloses = () => {};
  let signedOut = 0;
  const gate = new SessionGate({
    watchUser(uid) {
      documents[uid] = new Subject<Found>();
      watches.push(documents[uid]);
      return documents[uid];
    },
    readUserFromServer: async (uid) => ({ fields: server[uid], fromCache: false }),
    readUserPastStore: async (uid) => server[uid],
    signedInAt: async () => new Date('2026-05-01T10:00:00Z'),
    makeSession(person, business) {
      const session = {
        person,
        business,
        disposed: false,
        setPerson: (next: UserRecord) => Object.assign(session, { person: next }),
        setBusiness: (next: UserRecord) => Object.assign(session, { business: next }),
        dispose: () => Object.assign(session, { disposed: true }),
      };
      sessions.push(session);
      return session;
    },
    closePages: async () => closesPages,
    heldPageClosed: () =>
      new Promise<void>((resolve) => {
        heldPageCloses = resolve;
      }),
    say: (message) => void said.push(message),
    signOutAtOnce: async () => void signedOut++,
  });
  return {
    gate,
    server,
    said,
    sessions,
    phase: () => gate.view.value.phase,
    arrives: (uid: string, fields: Fields | undefined, fromCache = false) =>
      documents[uid]!.next({ fields, fromCache }),
    fails: (uid: string, code: string) => documents[uid]!.error(Object.assign(new Error(code), { code })),
    holdPages(held: boolean) {
      closesPages = !held;
      if (!held) heldPageCloses();
    },
    signedOut: () => signedOut,
    openWatches: () => watches.filter((watch) => watch.observed).length,
  };
}
const employee = { rol: 'calisan', isletmeUid: 'b', departmanlar: ['usta'] };
const firm = { isletme: true, ekip: { u: { ad: 'Ali' } } };

beforeEach(() => void vi.spyOn(console, 'error').mockImplementation(() => {}));

test('an employee gets in when his record and the owner’s are there, and out when he leaves the team', () => {
  const { gate, phase, arrives, fails, sessions } = gateWith();
  gate.onSignedInUserChanged('u');
  arrives('u', employee);
  expect(phase()).toBe('yukleniyor');
  arrives('b', firm);
  expect(phase()).toBe('usta');

  arrives('b', { ...firm, ekip: {} });
  expect(phase()).toBe('ekipKapali');
  expect(sessions[0]!.disposed).toBe(true);
  fails('b', 'permission-denied');
  expect(phase()).toBe('ekipKapali');
  gate.retry();
  arrives('b', firm);
  expect(phase()).toBe('usta');
  expect(sessions).toHaveLength(2);

  arrives('u', { ...employee, durdu: true });
  expect(phase()).toBe('calisanKapali');
});

test('a record missing on the phone is asked for before anybody is turned away', async () => {
  const { gate, server, phase, arrives } = gateWith();
  server.u = { firmaAdi: 'Kutup' };
  gate.onSignedInUserChanged('u');
  arrives('u', undefined, true);
  expect(phase()).toBe('yukleniyor');
  await settled();
  expect(phase()).toBe('usta');

  gate.onSignedInUserChanged('x');
  arrives('x', undefined, true);
  await settled();
  expect(phase()).toBe('hesapYok');
});

test('a first read that fails can be retried; a later failure closes nothing', () => {
  const { gate, phase, arrives, fails } = gateWith();
  gate.onSignedInUserChanged('u');
  fails('u', 'unavailable');
  expect(phase()).toBe('baglantiYok');
  gate.retry();
  arrives('u', {});
  expect(phase()).toBe('usta');
  fails('u', 'unavailable');
  expect(phase()).toBe('usta');
});

test('retrying by hand and by itself leaves one watch, and none after the sign-out', () => {
  vi.useFakeTimers();
  const { gate, arrives, fails, phase, openWatches } = gateWith();
  gate.onSignedInUserChanged('u');
  arrives('u', employee);
  fails('u', 'unavailable');
  fails('b', 'unavailable');
  expect(phase()).toBe('baglantiYok');
  gate.retry();
  vi.advanceTimersByTime(10_000);
  expect(openWatches()).toBe(1);
  arrives('u', {});
  fails('u', 'unavailable');
  vi.advanceTimersByTime(10_000);
  expect(openWatches()).toBe(1);
  gate.onSignedInUserChanged(null);
  expect(openWatches()).toBe(0);
  vi.useRealTimers();
});

test('new duties wait for unsaved work, then renew the session', async () => {
  const { gate, arrives, said, sessions, holdPages } = gateWith();
  gate.onSignedInUserChanged('u');
  arrives('u', employee);
  arrives('b', firm);
  arrives('u', { ...employee, calisanAdi: 'Ali' });
  expect(sessions).toHaveLength(1);
  expect(sessions[0]!.person.calisanAdi).toBe('Ali');

  holdPages(true);
  arrives('u', { ...employee, departmanlar: ['muhasebe'] });
  await settled();
  expect(said).toEqual(['Yetkilerin güncellendi; bu sayfayı bitirince ekranlar yenilenecek.']);
  expect(sessions).toHaveLength(1);
  holdPages(false);
  await settled();
  expect(sessions).toHaveLength(2);
  expect(gate.view.value.session).toBe(sessions[1]);
  expect(said).toHaveLength(1);
});

test.each(['record', 'refusal'])(
  'a password renewed by somebody else ends the sign-in, the %s first',
  async (first) => {
    const { gate, server, arrives, fails, said, sessions, signedOut, phase } = gateWith();
    gate.onSignedInUserChanged('u');
    arrives('u', employee);
    arrives('b', firm);
    await settled();
    const renewed = { ...employee, sifreYenilendi: { toDate: () => new Date('2026-05-01T12:00:00Z') } };
    server.u = renewed;
    // The server refuses the old sign-in before it has ended: he is still in the team.
    if (first === 'record') arrives('u', renewed);
    fails('b', 'permission-denied');
    expect(phase()).toBe('yukleniyor');
    await settled();
    arrives('u', renewed);
    expect(phase()).toBe('yukleniyor');
    expect(signedOut()).toBe(1);
    expect(sessions.map((session) => session.disposed)).toEqual([true]);
    expect(said).toEqual(['Şifren yenilendi; yeni şifrenle gir.']);
    gate.onSignedInUserChanged(null);
    expect(phase()).toBe('giris');
  },
);

test('who is refused the owner’s record without another reason has left the team', async () => {
  const { gate, server, arrives, fails, phase } = gateWith();
  server.u = employee;
  gate.onSignedInUserChanged('u');
  arrives('u', employee);
  fails('b', 'permission-denied');
  expect(phase()).toBe('yukleniyor');
  await settled();
  expect(phase()).toBe('ekipKapali');
});
