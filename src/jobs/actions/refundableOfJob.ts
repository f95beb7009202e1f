import type { JobRecord } from '#/model/job';
import { refundedTotal } from '#/model/refund';

/** What was paid for a cancelled job and hasn't been given back. */
export const refundableOfJob = (job: JobRecord) =>
  job.iptal ? Math.max(job.odenen - refundedTotal(job), 0) : 0;
