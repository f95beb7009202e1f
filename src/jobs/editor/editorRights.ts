import { workingStaff } from '#/account/team/teamMembers';
import { toLowerCaseTr } from '#/kit/text/turkish';
import type { AppointmentRecord } from '#/model/appointment';
import type { QuoteRecord } from '#/model/quote';
import { isOwnAcceptedQuoteWithoutAppointment } from '#/model/quoteLists';
import {
  computeUserRights,
  hasDispatchRight,
  hasSalesTeamChoice,
  salesStaffByUid,
  workingTechnicians,
} from '#/model/rights';
import { type Actor, isEmployeeUser, isSalesRepresentative, type UserRecord } from '#/model/user';

export type AppointmentKind = AppointmentRecord['tur'];

interface EditorOccasion {
  quote?: QuoteRecord | undefined;
  /** Without one, a new appointment is given. */
  appointment?: AppointmentRecord | undefined;
}

/** Who gives the appointment decides what he is asked. */
export function editorRights({ person, business }: Actor, { quote, appointment }: EditorOccasion) {
  const rights = computeUserRights(person, business);
  const isTeam = business.isletme;
  const isNew = !appointment;
  const hasStaff = workingStaff(business).length > 0;
  /** A salesperson plans the work of his own sale: the server writes it for him. */
  const isOwnSale =
    isTeam && isNew && quote !== undefined && isOwnAcceptedQuoteWithoutAppointment(rights, quote, person.id);
  return {
    isTeam,
    isOwnSale,
    /** A sale waits until it has a day for its work: a meeting in place of it would be the end of that. */
    plansSoldWork:
      isTeam && (appointment ? appointment.tur === 'is' && appointment.teklifId !== null : !!quote),
    isRepresentative: isSalesRepresentative(business),
    /** Others in a team only arrange their own meetings. */
    givesWork: !isTeam || rights.isOffice || isOwnSale,
    hasStaff,
    choosesTechnician: isTeam
      ? (rights.isOffice || isOwnSale) && workingTechnicians(business).length > 0
      : hasStaff && !isEmployeeUser(person),
    choosesSalesperson: hasSalesTeamChoice(person, business),
    isSalesStaff: isTeam && person.departmanlar.includes('satis'),
    sendsToDepot: isTeam && hasDispatchRight(person, business),
  };
}
export type EditorRights = ReturnType<typeof editorRights>;

/** Who goes there reads what stands on the customer's card; sales staff have the card itself. */
export const technicianReadsNote = ({ isTeam }: EditorRights, kind: AppointmentKind) =>
  isTeam && kind !== 'gorusme';

const kindLabels = { is: 'İş', kesif: 'Keşif', gorusme: 'Görüşme' } as const;
export const kindLabel = (kind: AppointmentKind) => kindLabels[kind];

/** A team surveys through its salespeople: there a survey is only kept, not begun. */
export function appointmentKindOptions(rights: EditorRights, current: AppointmentKind): AppointmentKind[] {
  if (rights.givesWork && rights.plansSoldWork) return ['is'];
  const kinds: AppointmentKind[] = rights.givesWork ? ['is'] : [];
  if (rights.givesWork && (!rights.isTeam || current === 'kesif')) kinds.push('kesif');
  if (rights.isSalesStaff || rights.choosesSalesperson || current === 'gorusme') kinds.push('gorusme');
  return kinds;
}

const asksForSurvey = (workKind: string) => toLowerCaseTr(workKind) === 'keşif';

/**
 * Offered to tap. Work that is only called a survey ends with a photo and a price, and nobody writes down what he
 * measured: where there is no kind for it, it isn't suggested either.
 */
export const suggestedWorkKinds = (
  workKinds: readonly string[],
  rights: EditorRights,
  kind: AppointmentKind,
): readonly string[] =>
  kind === 'is' && !appointmentKindOptions(rights, kind).includes('kesif')
    ? workKinds.filter((one) => !asksForSurvey(one))
    : workKinds;

/** Who goes to a sales meeting; null until somebody was chosen. */
export function meetingSalespersonUid(
  { choosesSalesperson }: EditorRights,
  person: UserRecord,
  chosen: string | null,
): string | null {
  return choosesSalesperson ? chosen : person.id;
}

export const salespersonName = (business: UserRecord, uid: string | null) =>
  (uid && salesStaffByUid(business).get(uid)) || '';
