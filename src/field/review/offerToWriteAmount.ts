import { appointmentAsOfNow } from '#/data/appointmentQueries';
import { contractAsOfNow } from '#/data/contractQueries';
import type { DataRepository } from '#/data/repository';
import { askForAmount } from '#/field/review/askForAmount';
import { contractIdFromVisitId } from '#/model/contract';
import { lacksAmount } from '#/model/lacksAmount';

/** Who approves work has it in mind, and may know what it costs. */
export async function offerToWriteAmount(repository: DataRepository, id: string): Promise<void> {
  if (!repository.isBusinessAccount || !repository.rights.seesJobs) return;
  const job = await appointmentAsOfNow(repository, id);
  const contractId = contractIdFromVisitId(id);
  if (!job || !lacksAmount(job, contractId ? await contractAsOfNow(repository, contractId) : null)) return;
  await askForAmount(repository, job);
}
