import { appointmentAsOfNow } from '#/data/appointmentQueries';
import { contractAsOfNow } from '#/data/contractQueries';
import type { DataRepository } from '#/data/repository';
import { jobFormPage } from '#/jobs/pages';
import { confirmAction } from '#/kit/dialogs/confirmAction';
import { pushScreen } from '#/kit/pages/pageStack';
import { contractIdFromVisitId } from '#/model/contract';
import { lacksAmount } from '#/model/lacksAmount';

/** Once approved, a job without its amount stands on no list: nobody would ask the customer for money. */
export async function offerToWriteAmount(repository: DataRepository, id: string): Promise<void> {
  if (!repository.isBusinessAccount || !repository.rights.seesJobs) return;
  const job = await appointmentAsOfNow(repository, id);
  const contractId = contractIdFromVisitId(id);
  if (!job || !lacksAmount(job, contractId ? await contractAsOfNow(repository, contractId) : null)) return;

  const goes = await confirmAction({
    title: 'Müşteri tutarını yaz',
    text: `${job.musteriAd} işi teslim edildi, müşteriden alınacak tutar yazılmadı. Yazılmayan tutar alacaklarda görünmez.`,
    yes: 'Tutarı yaz',
    destructive: false,
  });
  if (goes) await pushScreen(jobFormPage, { appointmentId: id });
}
