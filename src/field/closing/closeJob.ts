import { customerOf } from '#/account/customerOf';
import type { SessionState } from '#/account/SessionState';
import { mySignaturePage } from '#/contracts/pages';
import { deviceEditorPage } from '#/customers/pages';
import { appointmentAsOfNow } from '#/data/appointmentQueries';
import { setJobClosed } from '#/data/appointmentWrites';
import { deviceAsOfNow } from '#/data/customerQueries';
import { soon } from '#/data/soon';
import { closedJobLines } from '#/field/closing/closedJobTexts';
import { deviceToAdd } from '#/field/closing/deviceToAdd';
import { JobClosedSheet } from '#/field/closing/JobClosedSheet';
import { nextMaintenanceAfter } from '#/field/closing/nextMaintenanceAfter';
import { shouldSuggestOwnSignature } from '#/field/closing/shouldSuggestOwnSignature';
import { wasServiceFormSharedOnDevice } from '#/field/form/formShared';
import { sendRefusal } from '#/field/form/formSteps';
import { jobPage } from '#/field/pages';
import { appointmentEditorPage } from '#/jobs/pages';
import { confirmAction } from '#/kit/dialogs/confirmAction';
import { showSnackMessage } from '#/kit/dialogs/showSnackMessage';
import { openDialog, pushScreen } from '#/kit/pages/pageStack';
import type { PageHandle } from '#/kit/pages/usePage';
import { formatLira } from '#/kit/text/money';
import { contractIdFromVisitId } from '#/model/contract';
import { type JobRecord, jobBalanceDue } from '#/model/job';
import { maintenanceWorkKindsFor } from '#/model/serviceCategories/lookups';

interface Closing {
  appointmentId: string;
  job: JobRecord;
  /** Where the form can be sent at once; otherwise the job's page opens. */
  sendForm?: () => unknown;
  /** What the page knows; without it the job and this phone are asked. */
  formWasSent?: boolean;
}

/** Ends a job for good, whatever is still owed for it. True when it was closed. */
export async function closeJob(
  session: SessionState,
  page: PageHandle<unknown>,
  closing: Closing,
): Promise<boolean> {
  const due = jobBalanceDue(closing.job);
  const goesOn =
    due === 0 ||
    (await confirmAction({
      title: 'İş kapatılsın mı?',
      text: `Müşterinin ${formatLira(due)} borcu kalıyor. İş kapanır; borç kayıtta kalır, sonra ödeme alabilirsin.`,
      yes: 'İşi kapat',
      destructive: false,
    }));
  if (!goesOn) return false;
  setJobClosed(session.repository, closing.appointmentId, true);
  if (page.isOpen()) await showJobClosedSheet(session, page, closing);
  else showSnackMessage('İş kapandı.');
  return true;
}

async function showJobClosedSheet(
  session: SessionState,
  page: PageHandle<unknown>,
  { appointmentId, job, sendForm, formWasSent }: Closing,
): Promise<void> {
  const { repository } = session;
  const wasSent =
    formWasSent ?? (job.formGonderildi !== null || (await wasServiceFormSharedOnDevice(job.id)));
  // A contract opens its next visit itself.
  const plans = repository.rights.isOffice && !contractIdFromVisitId(appointmentId);
  const trades = { chosen: repository.business.meslekler, professions: session.professions.value };
  const missing = plans ? deviceToAdd(job, trades) : null;
  const [visit, customer, device, devices] = await Promise.all([
    // Older work of a team isn't in the lists any more.
    appointmentAsOfNow(repository, appointmentId),
    plans ? customerOf(session, job.musteriId) : null,
    plans && job.cihazId ? deviceAsOfNow(repository, job.cihazId) : null,
    missing ? soon(session.devices) : [],
  ]);
  const refusal = sendRefusal({ job, isTeam: repository.isBusinessAccount, visit, visitFailed: false });
  const lacksOwnSignature = await shouldSuggestOwnSignature(repository);
  if (!page.isOpen()) return;

  const hasNone = session.devices.hasArrived && !devices.some(({ musteriId }) => musteriId === job.musteriId);
  const next =
    customer && device ? nextMaintenanceAfter(job, device, maintenanceWorkKindsFor(trades, device)) : null;

  const choice = await openDialog(JobClosedSheet, {
    lines: closedJobLines(job, wasSent),
    offersSending: job.formNo !== null && !wasSent && !refusal,
    nextMaintenance: next,
    lacksDevice: missing !== null && customer !== null && hasNone,
    lacksOwnSignature,
  });
  if (!page.isOpen()) return;
  if (choice === 'imza') await pushScreen(mySignaturePage, {});
  if (choice === 'bakim' && customer && device && next) {
    await pushScreen(appointmentEditorPage, { customer, initialDay: next, device });
  }
  if (choice === 'cihaz') await pushScreen(deviceEditorPage, { customerId: job.musteriId, ...missing });
  if (choice === 'gonder') await (sendForm ? sendForm() : pushScreen(jobPage, { jobId: job.id }));
}
