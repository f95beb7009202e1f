import { takePaymentForJob } from '#/cash/payment/takePaymentForJob';
import type { DataRepository } from '#/data/repository';
import { jobPage, jobPhotosPage } from '#/field/pages';
import { confirmJobCancel } from '#/jobs/actions/cancelJob';
import { confirmJobDeletion } from '#/jobs/actions/deleteJob';
import { JobActionSheet } from '#/jobs/actions/JobActionSheet';
import { editPaymentDay } from '#/jobs/actions/PaymentDayDialog';
import { debtEntryPage, jobFormPage } from '#/jobs/pages';
import { openDialog, pushScreen } from '#/kit/pages/pageStack';
import type { JobRecord } from '#/model/job';

/** The sheet of a job on its customer's page, and what is chosen there. */
export async function showJobActions(repository: DataRepository, opened: JobRecord): Promise<void> {
  const chosen = await openDialog(JobActionSheet, { job: opened });
  if (!chosen) return;
  const { action, job, customer } = chosen;
  switch (action) {
    case 'odeme':
      return takePaymentForJob(repository, job);
    case 'odemeGunu':
      return editPaymentDay(repository, job);
    case 'duzenle':
      if (!job.cari) return void pushScreen(jobFormPage, { job });
      return void (customer && pushScreen(debtEntryPage, { customer, debt: job }));
    case 'foto':
      return void pushScreen(jobPhotosPage, { job });
    case 'pdf':
      return void pushScreen(jobPage, { jobId: job.id });
    case 'sil':
      return confirmJobDeletion(repository, job);
    case 'iptal':
      return confirmJobCancel(repository, job);
  }
}
