import { momentAt } from '#/kit/text/calendar';
import { compareDates } from '#/kit/text/order';
import { joinNonBlankWithDot } from '#/kit/text/phrases';
import { departmentsText } from '#/model/departments';
import { memberGivesAppointments, type TeamMember } from '#/model/rights';
import type { TeamMemberEntry, UserRecord } from '#/model/user';

/** Who joined before dates were kept stands last. */
const unknownDay = momentAt(2100, 1);

const compareMembersByJoinDate = (a: TeamMemberEntry, b: TeamMemberEntry) =>
  compareDates(a.tarih ?? unknownDay, b.tarih ?? unknownDay);

export const teamEntries = (business: UserRecord): TeamMember[] =>
  Object.entries(business.ekip)
    .map(([uid, entry]) => ({ uid, ...entry }))
    .sort(compareMembersByJoinDate);

/** Whom work can be given to where nobody has duties. Known at once: the list of sign-ins comes seconds after the start. */
export const workingStaff = (business: UserRecord) => teamEntries(business).filter(({ durdu }) => !durdu);

export const staffName = (member: UserRecord) => member.calisanAdi || member.kullaniciAdi;

/**
 * The team in three groups. The business names its members, `staff` has their sign-ins; while that is undefined
 * nobody knows who lacks one.
 */
export function teamGroups(business: UserRecord, staff: readonly UserRecord[] | undefined) {
  const accounts = new Map(staff?.map((account) => [account.id, account]));
  const members = teamEntries(business).map((entry) => ({ entry, account: accounts.get(entry.uid) }));
  return {
    signed: members.filter(({ account }) => !staff || account),
    withoutSignIn: staff ? members.filter(({ account }) => !account).map(({ entry }) => entry) : [],
    closedOutside: [...accounts.values()].filter(({ id, durdu }) => durdu && !(id in business.ekip)),
  };
}

export function memberStateLabel(
  departments: readonly string[],
  account: UserRecord | undefined,
  showNoAccount: boolean,
): string {
  const known = departments.length ? departments : (account?.departmanlar ?? []);
  return joinNonBlankWithDot([
    known.length ? departmentsText(known) : (account?.kullaniciAdi ?? ''),
    !account && showNoAccount ? 'giriş hesabı yok' : '',
    account?.durdu ? 'girişi kapalı' : '',
  ]);
}

/** On the staff page: duties, the right that comes on top of them, and the name to sign in with. */
export const staffSummary = (account: UserRecord, business: UserRecord) =>
  joinNonBlankWithDot([
    account.departmanlar.length > 0 ? departmentsText(account.departmanlar) : '',
    memberGivesAppointments(account, business) ? 'randevu verir' : '',
    account.kullaniciAdi,
  ]);
