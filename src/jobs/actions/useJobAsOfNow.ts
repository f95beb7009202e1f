import { useAppState } from '#/account/appState';
import { watchJob } from '#/data/jobQueries';
import { useWatch } from '#/data/useWatch';
import type { JobRecord } from '#/model/job';

/** Follows a job that was handed over as it stood a moment ago: a payment or refund shows at once. */
export function useJobAsOfNow(job: JobRecord): JobRecord {
  const { repository } = useAppState();
  return useWatch(() => watchJob(repository, job.id), [repository, job.id]).value ?? job;
}
