import { EMPTY } from 'rxjs';
import { useAppState } from '#/account/appState';
import { watchJob } from '#/data/jobQueries';
import { useWatch } from '#/data/useWatch';
import type { JobRecord } from '#/model/job';

/** Follows a job that was handed over as it stood a moment ago: a payment or refund shows at once. */
export function useJobAsOfNow<T extends JobRecord | undefined>(job: T): T | JobRecord {
  const { repository } = useAppState();
  const id = job?.id;
  return useWatch(() => (id ? watchJob(repository, id) : EMPTY), [repository, id]).value ?? job;
}
