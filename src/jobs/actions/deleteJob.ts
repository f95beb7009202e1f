import { refuseDeleteUnlessOwner } from '#/account/refuseDeleteUnlessOwner';
import { loadAppointmentFromServer } from '#/data/appointmentQueries';
import { hasCollections } from '#/data/cashQueries';
import { within } from '#/data/cloudFailure';
import { followPendingWrite } from '#/data/pendingWrites';
import type { DataRepository } from '#/data/repository';
import { deletePhotoOfJob } from '#/field/photos/jobPhotoWrites';
import { confirmJobCancel } from '#/jobs/actions/cancelJob';
import {
  deleteJobQuestion,
  type JobSurroundings,
  jobDeletionBlocker,
  jobDeletionWrites,
} from '#/jobs/actions/jobDeletion';
import { maintenanceWithoutJob } from '#/jobs/actions/maintenanceWithoutJob';
import { confirmAction } from '#/kit/dialogs/confirmAction';
import { showSnackMessage } from '#/kit/dialogs/showSnackMessage';
import { whileBusy } from '#/kit/dialogs/whileBusy';
import type { JobRecord } from '#/model/job';

/** Deletes a job that nothing depends on. Any other one stays on record, and can be cancelled. */
export async function confirmJobDeletion(repository: DataRepository, job: JobRecord): Promise<void> {
  if (refuseDeleteUnlessOwner(repository)) return;
  const found = await readSurroundings(repository, job);
  if (!found) return showSnackMessage('Silmek için internet gerekli.');

  const blocker = jobDeletionBlocker(job, found);
  if (!blocker) {
    const confirmed = await confirmAction({ title: 'İş kaydı silinsin mi?', text: deleteJobQuestion(job) });
    if (confirmed) await deleteJob(repository, job, found);
    return;
  }
  const cancels = await confirmAction({
    title: 'İş kaydı silinmez',
    text: `${blocker} Kayıt saklanır; istersen sebebiyle iptal et.`,
    yes: 'İptal et',
    destructive: false,
  });
  if (cancels && repository.rights.mayCancelJobs) await confirmJobCancel(repository, job);
}

/** Undefined without a connection. */
async function readSurroundings(
  repository: DataRepository,
  { id, randevuId }: JobRecord,
): Promise<JobSurroundings | undefined> {
  const asked = Promise.all([
    hasCollections(repository, id),
    randevuId ? loadAppointmentFromServer(repository, randevuId) : null,
  ]);
  try {
    const [isPaid, appointment] = await whileBusy('Kayıt kontrol ediliyor…', within(15, asked));
    return { isPaid, appointment };
  } catch (error) {
    console.warn('Job not checked:', error);
    return undefined;
  }
}

async function deleteJob(repository: DataRepository, job: JobRecord, found: JobSurroundings): Promise<void> {
  const onDevice = await maintenanceWithoutJob(repository, job);
  const writes = [...jobDeletionWrites(repository, job, found), ...onDevice];
  const refused = await followPendingWrite(
    writes,
    'İşin silinmesi',
    'bu arada ödeme alınmış ya da form verilmiş',
  );
  if (!refused) await Promise.all(job.fotolar.map(deletePhotoOfJob));
}
