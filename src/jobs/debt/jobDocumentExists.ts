import { firstValueFrom } from 'rxjs';
import type { SessionState } from '#/account/SessionState';
import { within } from '#/data/cloudFailure';
import { watchJob } from '#/data/jobQueries';
import { readOne } from '#/data/query';
import { job } from '#/model/job';

/**
 * Whether a debt that is owed once stands already: written again, it would lose what was paid on it. Without a
 * connection, the phone's own records have to answer.
 */
export async function jobDocumentExists(
  { repository, receivableJobs }: SessionState,
  id: string,
): Promise<boolean> {
  try {
    return (await within(6, readOne(repository.path('isler', id), job.read, 'server'))) !== null;
  } catch {
    if (receivableJobs.value?.some((one) => one.id === id)) return true;
    return (await within(2, firstValueFrom(watchJob(repository, id))).catch(() => null)) !== null;
  }
}
