import type { AppointmentRecord } from '#/model/appointment';
import { isAppointmentOpen } from '#/model/appointmentState';
import type { TeamMember } from '#/model/rights';

/** What is still open with somebody who has left is nobody's; what he did stays his. */
export const isWorkOf = ({ uid, durdu }: TeamMember, one: AppointmentRecord) =>
  one.atananUid === uid && !(durdu && isAppointmentOpen(one));

export const isNobodysWork = (technicians: readonly TeamMember[], one: AppointmentRecord) =>
  !technicians.some((technician) => isWorkOf(technician, one));

/** Also those who have left, for the days on which they finished something. */
export const techniciansOfDay = (technicians: readonly TeamMember[], work: readonly AppointmentRecord[]) =>
  technicians.filter((one) => !one.durdu || work.some((job) => isWorkOf(one, job)));
