import { expect, test } from 'vitest';
import { type GateState, isSignInOutdated, sessionPhaseOf, sessionRightsKey } from '#/account/sessionPhase';
import { readUserProfile } from '#/model/user';

const owner = readUserProfile('b', { isletme: true, ekip: { u: { ad: 'Ali' } } });
const employee = (fields = {}) => readUserProfile('u', { rol: 'calisan', isletmeUid: 'b', ...fields });

test.each<[string, Partial<GateState>]>([
  ['yukleniyor', { uid: undefined }],
  ['giris', { uid: null }],
  ['baglantiYok', { connectionFailed: true, own: undefined }],
  ['yukleniyor', { own: undefined }],
  ['hesapYok', { own: null }],
  ['yonetici', { own: readUserProfile('u', { rol: 'admin', durdu: true }) }],
  ['satisBirimi', { own: readUserProfile('u', { rol: 'satisBirimi' }) }],
  ['kapali', { own: readUserProfile('b', { durdu: true }) }],
  ['calisanKapali', { own: employee({ durdu: true }), owner: null }],
  ['ekipKapali', { ownerDenied: true, owner: null }],
  ['yukleniyor', { owner: undefined }],
  ['hesapYok', { owner: null }],
  ['isletmeDurdu', { owner: { ...owner, durdu: true } }],
  ['ekipKapali', { owner: { ...owner, ekip: {} } }],
  ['yukleniyor', { hasSession: false }],
  ['usta', {}],
])('%s for %j', (phase, given) => {
  const home: GateState = {
    uid: 'u',
    own: employee(),
    owner,
    ownerDenied: false,
    connectionFailed: false,
    hasSession: true,
  };
  expect(sessionPhaseOf({ ...home, ...given })).toBe(phase);
});

test('a new duty makes a new session, a new name does not', () => {
  const key = sessionRightsKey(employee(), owner);
  expect(sessionRightsKey(employee({ calisanAdi: 'Veli', telefon: '1' }), owner)).toBe(key);
  expect(sessionRightsKey(employee({ departmanlar: ['muhasebe'] }), owner)).not.toBe(key);
});

test('a renewed password closes sign-ins that are older', () => {
  const signedIn = new Date('2026-05-01T10:00:00Z');
  const later = (seconds: number) => new Date(signedIn.getTime() + seconds * 1000);
  expect(isSignInOutdated(signedIn, later(1))).toBe(false);
  expect(isSignInOutdated(signedIn, later(3))).toBe(true);
  expect(isSignInOutdated(undefined, later(3))).toBe(false);
});
