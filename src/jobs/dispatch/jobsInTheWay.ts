import type { SessionState } from '#/account/SessionState';
import { asItKeepsBusy } from '#/jobs/workOfDay';
import { teamTechnicians } from '#/model/rights';

/** What may keep somebody from a job that he is given now. */
export const jobsInTheWay = ({ openAppointments, business }: SessionState) =>
  asItKeepsBusy(openAppointments.value ?? [], teamTechnicians(business.value), new Date());
