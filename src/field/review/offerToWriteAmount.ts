import { appointmentAsOfNow } from '#/data/appointmentQueries';
import { contractOfVisit } from '#/data/contractQueries';
import type { DataRepository } from '#/data/repository';
import { askForAmount } from '#/field/review/askForAmount';
import { lacksAmount } from '#/model/lacksAmount';

/** Who approves work has it in mind, and may know what it costs. */
export async function offerToWriteAmount(repository: DataRepository, id: string): Promise<void> {
  if (!repository.isBusinessAccount || !repository.rights.seesJobs) return;
  const job = await appointmentAsOfNow(repository, id);
  if (job && lacksAmount(job, await contractOfVisit(repository, id))) await askForAmount(repository, job);
}
