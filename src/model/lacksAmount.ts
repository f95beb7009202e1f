import type { AppointmentRecord } from '#/model/appointment';
import { isSurveyAppointment } from '#/model/appointmentState';
import { type ContractRecord, hasPeriodFee } from '#/model/contract';

/** Nobody has written yet what the customer owes for the visit, nor does a sale or the contract's yearly fee say it. */
export const lacksAmount = (
  visit: Pick<AppointmentRecord, 'tur' | 'teklifId' | 'isId'>,
  contract: ContractRecord | null,
) => !isSurveyAppointment(visit) && !visit.teklifId && !visit.isId && !(contract && hasPeriodFee(contract));
