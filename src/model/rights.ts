import { distinctTexts } from '#/kit/text/distinctTexts';
import { compareTurkish } from '#/kit/text/turkish';
import type { Department } from '#/model/departments';
import {
  type Actor,
  businessDisplayName,
  isEmployeeUser,
  isSalesRepresentative,
  type TeamMemberEntry,
  type UserRecord,
} from '#/model/user';

/** Whoever has one of these plans everybody's work. */
export const officeDuties = ['mudur', 'muhendis', 'ofis'] as const satisfies Department[];
/** The office gives appointments in any case, a seller only when the owner lets him. */
export const plansOnlyIfAllowed = (duties: readonly string[]) =>
  duties.includes('satis') && !officeDuties.some((duty) => duties.includes(duty));

const allRights = {
  givesAppointments: false,
  seesCosts: true,
  seesPrices: true,
  accountsStock: true,
  isSalesOnly: false,
  isOwner: true,
  seesCustomers: true,
  canSell: true,
  seesDevices: true,
  seesJobs: true,
  isOffice: true,
  usesQuotes: true,
  approvesQuotes: true,
  seesStock: true,
  managesStock: true,
  usesCashDesk: true,
  takesPayments: true,
  isTechnician: false,
  managesFieldWork: true,
  approvesJobs: true,
  mayCancelJobs: true,
  mayEditChecklists: true,
  canManageVehicles: true,
  seesPurchases: true,
  paysStaff: true,
};
export type UserRights = typeof allRights;

/** What a person may see and do. The access rules hold the same table; here it decides what is shown. */
export function computeUserRights(person: UserRecord, business: UserRecord): UserRights {
  if (!isEmployeeUser(person)) return allRights;
  if (!business.isletme) {
    return {
      ...allRights,
      isOwner: false,
      approvesQuotes: false,
      usesCashDesk: false,
      managesFieldWork: false,
      approvesJobs: false,
      mayCancelJobs: false,
      canManageVehicles: false,
      seesPurchases: false,
      paysStaff: false,
    };
  }
  const has = (...duties: Department[]) => duties.some((duty) => person.departmanlar.includes(duty));
  const office = has(...officeDuties);
  const sells = has('satis');
  const commercial = office || sells || has('muhasebe');
  return {
    givesAppointments:
      plansOnlyIfAllowed(person.departmanlar) && business.ekip[person.id]?.randevuVerir === true,
    seesCosts: has('muhasebe') || (has('mudur') && business.mudurAlisGorur),
    seesPrices: commercial,
    accountsStock: has('muhasebe'),
    isSalesOnly: sells && !office && !has('muhasebe'),
    isOwner: false,
    seesCustomers: commercial,
    canSell: office || sells,
    seesDevices: office,
    seesJobs: office || has('muhasebe'),
    isOffice: office,
    usesQuotes: commercial,
    approvesQuotes: has('mudur'),
    seesStock: commercial || has('depo'),
    managesStock: has('mudur', 'depo'),
    usesCashDesk: has('muhasebe'),
    takesPayments: commercial,
    isTechnician: has('usta'),
    managesFieldWork: has('mudur', 'muhendis', 'depo'),
    approvesJobs: has('mudur', 'muhendis'),
    mayCancelJobs: has('mudur'),
    mayEditChecklists: has('mudur', 'muhendis'),
    canManageVehicles: has('mudur', 'depo'),
    seesPurchases: has('mudur', 'depo', 'muhasebe'),
    paysStaff: has('patron', 'muhasebe'),
  };
}

/** The office sends somebody to work; sales staff and a sales representative arrange their own meetings. */
export const plansWork = ({ person, business }: Actor) =>
  business.isletme ? computeUserRights(person, business).isOffice : !isSalesRepresentative(business);

const memberHasDuty = (person: UserRecord, duty: Department) => person.departmanlar.includes(duty);

export const isTeamModeManager = (person: UserRecord, business: UserRecord) =>
  business.isletme && computeUserRights(person, business).paysStaff;

/** Nobody writes on the account that he himself is paid from, but the owner and who acts for him. */
export const mayPayStaffMember = (person: UserRecord, memberUid: string) =>
  !isEmployeeUser(person) ||
  memberHasDuty(person, 'patron') ||
  (memberHasDuty(person, 'muhasebe') && memberUid !== person.id);

export function canSeeAppointment(
  person: UserRecord,
  business: UserRecord,
  appointment: { atananUid: string | null },
): boolean {
  if (!isEmployeeUser(person)) return true;
  const rights = computeUserRights(person, business);
  if (business.isletme && (rights.isOffice || rights.isSalesOnly)) return true;
  return !appointment.atananUid || appointment.atananUid === person.id;
}

export type TeamMember = TeamMemberEntry & { uid: string };
const teamWithDuty = (business: UserRecord, duty: Department): TeamMember[] =>
  Object.entries(business.ekip)
    .filter(([, member]) => member.departmanlar.includes(duty))
    .map(([uid, member]) => ({ uid, ...member }));

/**
 * The owner, and whoever can still sign in. Who has left stays in the team with all that he did, earned and holds;
 * he is only offered for nothing new, and what is open with him or waits for him needs somebody else.
 */
export const worksHere = ({ id, ekip }: UserRecord, uid: string) => uid === id || ekip[uid]?.durdu === false;

/** Cash that he took is in his hands until he says that he gave it to the office; nobody else can say so for him. */
export const handsCashOver = (business: UserRecord, uid: string) =>
  uid !== business.id && worksHere(business, uid) && !business.ekip[uid]!.departmanlar.includes('muhasebe');

export const teamTechnicians = (business: UserRecord) =>
  teamWithDuty(business, 'usta').sort((a, b) => compareTurkish(a.ad, b.ad));
export const memberHasTechnicianRole = (business: UserRecord, uid: string) =>
  business.ekip[uid]?.departmanlar.includes('usta') ?? false;
/** Who can be given a technician's work, and answers for what he has. */
export const worksAsTechnician = (business: UserRecord, uid: string) =>
  worksHere(business, uid) && memberHasTechnicianRole(business, uid);
export const workingTechnicians = (business: UserRecord) =>
  teamTechnicians(business).filter(({ durdu }) => !durdu);
export const salesStaffByUid = (business: UserRecord) =>
  new Map(teamWithDuty(business, 'satis').map((member) => [member.uid, member.ad]));
/** Uid and text of each who sells here, and of `present`; two of one name can be told apart. */
export function salesStaffChoices(business: UserRecord, present = ''): { key: string; label: string }[] {
  const staff = Object.entries(business.ekip).filter(
    ([uid, { durdu, departmanlar }]) => uid === present || (!durdu && departmanlar.includes('satis')),
  );
  const labels = distinctTexts(staff.map(([, { ad }]) => ad));
  return staff.map(([key], index) => ({ key, label: labels[index]! }));
}
/** The duties for which somebody is there. */
export const staffDepartmentKeys = (business: UserRecord) =>
  new Set(Object.values(business.ekip).flatMap((member) => (member.durdu ? [] : member.departmanlar)));

const sellingDuties: readonly string[] = ['satis', ...officeDuties];
/** Who prepared a quote goes on with it for as long as he can see it. */
export const sellsHere = (business: UserRecord, uid: string) =>
  uid === business.id ||
  (worksHere(business, uid) && business.ekip[uid]!.departmanlar.some((duty) => sellingDuties.includes(duty)));

/** He sees only the customers and quotes that are his own. Office and accounting see all, whatever else they do. */
export function onlySellsHere(business: UserRecord, uid: string): boolean {
  const duties = worksHere(business, uid) ? (business.ekip[uid]?.departmanlar ?? []) : [];
  const seesAll: readonly string[] = [...officeDuties, 'muhasebe'];
  return duties.includes('satis') && !duties.some((duty) => seesAll.includes(duty));
}

/** Sales meetings are held by who sells; where nobody does, by the office. */
export function holdsMeetings(business: UserRecord, uid: string): boolean {
  const staff = salesStaffChoices(business);
  return (
    uid === business.id ||
    (staff.length > 0 ? staff.some(({ key }) => key === uid) : sellsHere(business, uid))
  );
}

export const hasSalesTeamChoice = (person: UserRecord, business: UserRecord) =>
  business.isletme && computeUserRights(person, business).isOffice && salesStaffChoices(business).length > 0;

/** A seller who plans sees everybody's appointments, or he would give hours that are taken. */
export function usesPlanningCalendar(person: UserRecord, business: UserRecord): boolean {
  const rights = computeUserRights(person, business);
  return business.isletme && rights.givesAppointments && !rights.isOffice;
}

export const mayGetAppointmentRight = (member: UserRecord, business: UserRecord) =>
  business.isletme && !member.durdu && member.id in business.ekip && plansOnlyIfAllowed(member.departmanlar);
export const memberGivesAppointments = (member: UserRecord, business: UserRecord) =>
  mayGetAppointmentRight(member, business) && business.ekip[member.id]?.randevuVerir === true;

export function hasDispatchRight(person: UserRecord, business: UserRecord): boolean {
  const rights = computeUserRights(person, business);
  return rights.isOffice && rights.managesFieldWork;
}

export function purchasingRights(person: UserRecord, business: UserRecord) {
  const { isOwner, seesCosts, seesPurchases } = computeUserRights(person, business);
  const has = (...duties: Department[]) => isOwner || duties.some((duty) => memberHasDuty(person, duty));
  return {
    seesPurchases,
    isManager: has('mudur'),
    seesAccounts: has('muhasebe', 'mudur'),
    receivesGoods: has('depo', 'mudur'),
    seesCosts,
  };
}

/** The planner who does nothing else has no business with stock and counter sales. */
export const mayUseStockAndSales = (person: UserRecord, business: UserRecord) =>
  !business.isletme ||
  !isEmployeeUser(person) ||
  !memberHasDuty(person, 'ofis') ||
  (['mudur', 'satis', 'muhendis', 'depo', 'muhasebe'] as const).some((duty) => memberHasDuty(person, duty));

export const canUseServiceFormPdf = (person: UserRecord, business: UserRecord) =>
  business.isletme ? computeUserRights(person, business).approvesJobs : !isEmployeeUser(person);

/** The name under which this person's new records stand. */
export const currentActorName = (person: UserRecord, business: UserRecord) =>
  isEmployeeUser(person) ? person.calisanAdi || person.kullaniciAdi : businessDisplayName(business);

export function authorLabel(person: UserRecord, business: UserRecord): string {
  if (isEmployeeUser(person) || !business.isletme) return currentActorName(person, business);
  const name = business.yetkiliAdi.trim();
  return name ? `${name} (patron)` : 'Patron';
}

const ownersMark = / \(patron\)$/;
export const isOwnersLabel = (label: string) => label === 'Patron' || ownersMark.test(label);

/** The same name on paper: customers and wholesalers know no "patron". */
export function printedAuthor(label: string, business: UserRecord): string {
  const name = label.trim().replace(ownersMark, '');
  return name === 'Patron' ? business.yetkiliAdi.trim() || businessDisplayName(business) : name;
}
