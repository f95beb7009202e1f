/*
 * Asks in a dialog what a finished job earns its technician and puts the answer on the job's
 * record. The lists of prices and earnings and the job's quote are read first, because the
 * dialog's choices and suggestion are built from them. After the answer the job is compared with
 * its present state, and only then is the write handed over. Each early exit returns false and
 * writes nothing.
 */
import type { SessionState } from '#/account/SessionState';
import { appointmentAsOfNow } from '#/data/appointmentQueries';
import { asItStands } from '#/data/asItStands';
import { within } from '#/data/cloudFailure';
import { trackPendingWrite } from '#/data/pendingWrites';
import { loadQuoteById } from '#/data/quoteQueries';
import { soon } from '#/data/soon';
import { showSnackMessage } from '#/kit/dialogs/showSnackMessage';
import { openDialog } from '#/kit/pages/pageStack';
import { formatLira } from '#/kit/text/money';
import type { AppointmentRecord } from '#/model/appointment';
import { earnsNothing, noEarning } from '#/model/earnings';
import { effectivePayScheme, hasPerJobPay, type StaffPayProfile } from '#/model/payProfile';
import { EarningDialog } from '#/payroll/earning/EarningDialog';
import { earningChoices, earningLabelFor, quoteEarningSuggestion } from '#/payroll/earning/earningChoices';

/** What a technician earns for one finished job. `profile` says how he is paid; without one, by the job. True when it was written. */
export async function editJobEarning(
  { repository, labourPrices, labourEarnings }: SessionState,
  job: AppointmentRecord,
  profile: StaffPayProfile | undefined,
): Promise<boolean> {
  if (profile && !hasPerJobPay(effectivePayScheme(profile))) {
    const name = job.atananAd || 'Usta';
    showSnackMessage(
      `${name} maaşlı çalışıyor; iş başı hak ediş yazılmaz. Ücret şeklini Personel'den değiştir.`,
    );
    return false;
  }
  const [prices, earnings] = await Promise.all([soon(labourPrices), soon(labourEarnings)]);
  const choices = earningChoices(repository.business.hakedisTarifesi, earnings, prices);
  // The quote only feeds the suggestion, so a load that fails or is cut short by within becomes
  // null and the dialog opens without one.
  const quote = job.teklifId
    ? await within(6, loadQuoteById(repository, job.teklifId)).catch(() => null)
    : null;
  const suggestion = quote ? quoteEarningSuggestion(quote.iscilikKalemleri, earnings) : undefined;

  const earning = await openDialog(EarningDialog, { job, choices, suggestion });
  if (!earning) return false;
  // Someone else may have written an earning while the dialog was open. Equal amounts are not
  // enough: a stored 0 can come with or without noEarning, so earnsNothing has to agree as well.
  const isAsShown = await asItStands(appointmentAsOfNow(repository, job.id), (latest) =>
    latest.hakedis === job.hakedis && earnsNothing(latest) === earnsNothing(job)
      ? null
      : `Bu işin hak edişi bu arada ${formatLira(latest.hakedis)} yazılmış.`,
  );
  if (!isAsShown) return false;
  const { amount, label } = earning;
  const hakedis = amount ?? 0;
  // A missing amount and an entered 0 are both stored as 0, but only the entered 0 gets noEarning
  // here. That is why this tests amount and not hakedis.
  const hakedisKalem = amount === 0 ? noEarning : earningLabelFor(label, hakedis, [...choices, suggestion]);
  const path = repository.path('randevular', job.id);
  // This is not awaited, so true comes back as soon as the write is handed over.
  trackPendingWrite([{ path, update: { hakedis, hakedisKalem } }], 'Hak ediş');
  return true;
}
