import { departmentsText } from '#/model/departments';
import type { StaffPayProfile } from '#/model/payProfile';
import { effectivePayScheme, hasPerJobPay, payArrangementSummary } from '#/model/payProfile';
import { currentActorName, mayPayStaffMember, memberHasTechnicianRole } from '#/model/rights';
import type { Actor } from '#/model/user';
import type { PaidPerson } from '#/payroll/actions/staffEntry';
import { canAnswer } from '#/payroll/actions/staffEntryTexts';

/** Whose account is shown, and what the person who looks at it may do there. */
export interface AccountMember extends PaidPerson {
  isOwn: boolean;
  /** Writes on the account: never its own member, whatever his duties are. */
  mayEdit: boolean;
  /** "" when he has none. */
  departments: string;
  /** "Maaşlı · aylık net maaş 32.000 ₺" */
  pay: string;
  isPaidByJob: boolean;
  /** Whether he can still be asked for his word. */
  canAnswer: boolean;
}

interface Viewed extends Actor {
  uid: string;
  /** As his latest entry names him, should nothing else. */
  enteredName: string | undefined;
  profile: StaffPayProfile | undefined;
}

export function accountMember({ uid, enteredName, profile, person, business }: Viewed): AccountMember {
  const isOwn = person.id === uid;
  const entry = business.ekip[uid];
  const duties = isOwn ? person.departmanlar : (entry?.departmanlar ?? []);
  const name = isOwn ? currentActorName(person, business) : entry?.ad || profile?.ad || enteredName;
  return {
    uid,
    name: name || 'İsimsiz',
    isOwn,
    mayEdit: !isOwn && mayPayStaffMember(person, uid),
    departments: duties.length > 0 ? departmentsText(duties) : '',
    pay: profile ? payArrangementSummary(profile) : '',
    isPaidByJob:
      memberHasTechnicianRole(business, uid) && hasPerJobPay(profile ? effectivePayScheme(profile) : ''),
    canAnswer: canAnswer(business, uid),
  };
}
