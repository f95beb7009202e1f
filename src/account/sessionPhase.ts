import { computeUserRights, type UserRights } from '#/model/rights';
import { isEmployeeUser, type UserRecord } from '#/model/user';

/** What the start gate shows. */
export type SessionPhase =
  | 'yukleniyor'
  | 'giris'
  | 'hesapYok'
  | 'baglantiYok'
  | 'yonetici'
  | 'satisBirimi'
  | 'usta'
  | 'kapali'
  | 'calisanKapali'
  | 'isletmeDurdu'
  | 'ekipKapali';

export const closedPhases: readonly SessionPhase[] = [
  'kapali',
  'calisanKapali',
  'isletmeDurdu',
  'ekipKapali',
];

/** A document that the gate waits for: not read yet, read and missing (null), or the record. */
export type Awaited = UserRecord | null | undefined;

export interface GateState {
  /** Undefined until the sign-in service has spoken; null: nobody is signed in. */
  uid: string | null | undefined;
  own: Awaited;
  owner: Awaited;
  /** The owner's document was refused: the person is no longer in the team. */
  ownerDenied: boolean;
  /** A first read could not reach the server. */
  connectionFailed: boolean;
  hasSession: boolean;
}

export function sessionPhaseOf(state: GateState): SessionPhase {
  const { uid, own, owner } = state;
  if (uid === undefined) return 'yukleniyor';
  if (uid === null) return 'giris';
  if (state.connectionFailed) return 'baglantiYok';
  if (own === undefined) return 'yukleniyor';
  if (own === null) return 'hesapYok';
  if (own.rol === 'admin') return 'yonetici';
  if (own.rol === 'satisBirimi') return 'satisBirimi';
  if (own.durdu) return isEmployeeUser(own) ? 'calisanKapali' : 'kapali';
  if (isEmployeeUser(own)) {
    if (state.ownerDenied) return 'ekipKapali';
    if (owner === undefined) return 'yukleniyor';
    if (owner === null) return 'hesapYok';
    if (owner.durdu) return 'isletmeDurdu';
    if (!(own.id in owner.ekip)) return 'ekipKapali';
  }
  return state.hasSession ? 'usta' : 'yukleniyor';
}

const rightsInOrder: (keyof UserRights)[] = [
  'isOwner',
  'seesCustomers',
  'canSell',
  'seesDevices',
  'seesJobs',
  'isOffice',
  'usesQuotes',
  'approvesQuotes',
  'seesStock',
  'managesStock',
  'usesCashDesk',
  'takesPayments',
  'isTechnician',
  'managesFieldWork',
  'approvesJobs',
  'isSalesOnly',
  'seesCosts',
  'seesPrices',
  'accountsStock',
  'givesAppointments',
];

/** While this text stays the same, the lists and pages of a session go on; else they are made anew. */
export function sessionRightsKey(person: UserRecord, business: UserRecord): string {
  const rights = computeUserRights(person, business);
  return [
    isEmployeeUser(person),
    person.id,
    business.id,
    business.isletme,
    [...person.departmanlar].sort().join(','),
    rightsInOrder.map((right) => (rights[right] ? '1' : '0')).join(''),
  ].join('|');
}

/** A password that somebody else renewed closes older sign-ins; a moment of tolerance for two clocks. */
export const isSignInOutdated = (signedInAt: Date | undefined, passwordRenewedAt: Date | null) =>
  !!signedInAt && !!passwordRenewedAt && passwordRenewedAt.getTime() > signedInAt.getTime() + 2000;
