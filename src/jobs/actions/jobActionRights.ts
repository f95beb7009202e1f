import type { JobRecord } from '#/model/job';
import { computeUserRights } from '#/model/rights';
import { isEmployeeUser, type UserRecord } from '#/model/user';

export interface JobActionRights {
  mayEdit: boolean;
  mayDelete: boolean;
  mayCancel: boolean;
}

/** A job that left the house with a number, a signature or money stays on record: it can only be cancelled. */
export function jobActionRights(job: JobRecord, person: UserRecord, business: UserRecord): JobActionRights {
  const isEmployee = isEmployeeUser(person);
  const { canSell, mayCancelJobs } = computeUserRights(person, business);
  const isLocked = Boolean(job.imza) || (job.cari && isEmployee) || job.iptal !== null;
  const mayDelete = !isEmployee && job.formNo === null && !job.imza && job.odenen === 0 && job.iptal === null;
  return {
    mayEdit: !isLocked && canSell,
    mayDelete,
    mayCancel: !mayDelete && job.iptal === null && mayCancelJobs,
  };
}
