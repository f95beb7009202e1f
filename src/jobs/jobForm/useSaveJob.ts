import { useState } from 'react';
import { useAppState } from '#/account/appState';
import { useTrades } from '#/account/useTrades';
import { paidAmount } from '#/cash/payment/paymentOutcome';
import { appointmentAsOfNow } from '#/data/appointmentQueries';
import { asItStands } from '#/data/asItStands';
import { contractOfVisit } from '#/data/contractQueries';
import { jobAsOfNow } from '#/data/jobQueries';
import { trackPendingWrite } from '#/data/pendingWrites';
import { newId } from '#/data/query';
import { nextServiceFormNumber } from '#/data/serviceFormNumber';
import { jobPage } from '#/field/pages';
import { amountQuestion } from '#/jobs/jobForm/amountQuestion';
import { jobFormProblem } from '#/jobs/jobForm/jobForm';
import { jobFromForm, workOf } from '#/jobs/jobForm/jobFromForm';
import { maintainedTooQuestion, maybeMaintainedToo } from '#/jobs/jobForm/maintainedToo';
import type { JobEditor } from '#/jobs/jobForm/useJobEditor';
import { lastWarrantyKey } from '#/jobs/jobForm/useJobPrefill';
import { finishJobWithPayment } from '#/jobs/record/finishJobWithPayment';
import { unpricedWorkWrites } from '#/jobs/record/unpricedWorkWrites';
import { ask } from '#/kit/dialogs/ask';
import { showSnackMessage } from '#/kit/dialogs/showSnackMessage';
import { replaceScreen } from '#/kit/pages/pageStack';
import { usePage } from '#/kit/pages/usePage';
import { formatMonthsPeriod } from '#/kit/text/durations';
import { formatLira } from '#/kit/text/money';
import { joinNonBlankWithDot } from '#/kit/text/phrases';
import type { AppointmentRecord } from '#/model/appointment';
import { begunMeanwhile, visitIsOver } from '#/model/appointmentState';
import { contractIdFromVisitId } from '#/model/contract';
import { customerDisplayName, findCustomerById } from '#/model/customer';
import type { CustomerDeviceRecord } from '#/model/device';
import { maintainedAt } from '#/model/deviceMaintenance';
import type { JobRecord } from '#/model/job';
import { lacksAmount } from '#/model/lacksAmount';
import { writePreference } from '#/platform/preferences';

/** What the form's buttons do. The page goes as soon as the job is on its way. */
export function useSaveJob(editor: JobEditor) {
  const { repository, customers } = useAppState();
  const trades = useTrades();
  const page = usePage();
  const [id] = useState(() => editor.opened.job?.id ?? newId());
  const { opened, isNew, isTeam, isSelfDone, form, total, devices } = editor;
  const { job: before, appointment, customerId } = opened;

  return async function saveJob(send: boolean) {
    // A second tap may arrive before the page is gone.
    if (!page.isOpen()) return;
    const problem = jobFormProblem(form, isNew);
    editor.setProblem(problem);
    if (problem) return;
    const isLeftOpen = await leavesAmountOpen();
    if (isLeftOpen === undefined) return;
    // Where others add the amount, they are asked.
    const maintainedToo = isLeftOpen ? [] : await whatElseWasMaintained();
    if (!maintainedToo || !(await isStillToBeWritten()) || !page.isOpen()) return;

    const formNo = isTeam || before?.formNo ? null : nextServiceFormNumber(repository);
    const customer = findCustomerById(customers.value ?? [], customerId);
    // A visit may outlive its customer's record: the job then carries his name itself.
    const isGone = isNew && appointment && customers.value && !customer;
    const job = {
      ...jobFromForm({ id, form, opened, devices, formNo }),
      ...(isGone && { musteriAd: appointment.musteriAd || 'Müşteri' }),
    };
    if (appointment && isLeftOpen) return saveWithoutAmount(appointment, job);

    const amount = isNew && total > 0 ? paidAmount(form.payment, { total, most: total }) : 0;
    const { method, wholesaler } = form.payment;
    finishJobWithPayment(repository, {
      job,
      before,
      selfDoneVisit: isSelfDone ? appointment : undefined,
      customerName: customer ? customerDisplayName(customer) : job.musteriAd,
      lastJob: customer?.sonIs,
      payment: { amount, method, wholesaler },
    });
    for (const one of maintainedToo) {
      const update = maintainedAt(job.tarih);
      // Apart from the job and from each other: one that is gone holds up nothing.
      trackPendingWrite([{ path: repository.path('cihazlar', one.id), update }], 'Cihazın son bakımı');
    }
    // A free look tells nothing of what is promised on paid work.
    if (isNew && total > 0)
      writePreference(lastWarrantyKey(repository.person.id), form.garantiAy).catch(() => {});

    if (send || (isNew && appointment)) {
      void replaceScreen(jobPage, { jobId: id, ...(appointment && { appointmentId: appointment.id }) });
      return;
    }
    page.close();
    showSnackMessage(isNew ? savedText(total, amount, form.garantiAy) : 'İş kaydı güncellendi.');
  };

  /** Undefined when he goes back to the form. */
  async function leavesAmountOpen(): Promise<boolean | undefined> {
    const question = amountQuestion(form, isSelfDone);
    if (!isNew || !appointment || !question) return false;
    const isLacking = lacksAmount(appointment, await contractOfVisit(repository, appointment.id));
    return isLacking ? ask<boolean | undefined>(question) : false;
  }

  /** Undefined when he goes back to the form. */
  async function whatElseWasMaintained(): Promise<readonly CustomerDeviceRecord[] | undefined> {
    // A contract's visit counts for all devices of the contract.
    if (!isNew || (appointment && contractIdFromVisitId(appointment.id))) return [];
    const work = { ...form, islemler: workOf(form) };
    const others = maybeMaintainedToo(work, devices, trades);
    return others.length > 0 ? ask(maintainedTooQuestion(others, form.cihazId !== null)) : [];
  }

  function saveWithoutAmount(visit: AppointmentRecord, job: JobRecord): void {
    const writes = unpricedWorkWrites(visit, job, { repository, newId, now: new Date() });
    trackPendingWrite(writes, 'İşin durumu');
    page.close();
    showSnackMessage('İş son kontrole geçti; tutarı sonra yazılacak.');
  }

  async function isStillToBeWritten(): Promise<boolean> {
    if (before) return Boolean(await asItStands(jobAsOfNow(repository, before.id), isSettled));
    if (appointment)
      return Boolean(
        await asItStands(
          appointmentAsOfNow(repository, appointment.id),
          (one) =>
            isWritten(one) ??
            (isSelfDone ? (visitIsOver(one) ?? begunMeanwhile({ durum: 'bekliyor' }, one)) : null),
        ),
      );
    if (!customers.value || findCustomerById(customers.value, customerId)) return true;
    showSnackMessage('Müşteri bu arada silinmiş; iş kaydedilmedi.');
    return false;
  }
}

function isSettled({ iptal, imza }: JobRecord): string | null {
  if (iptal) return 'İş bu arada iptal edilmiş; değişiklik kaydedilmedi.';
  return imza ? 'Müşteri işi bu arada imzalamış; tutar ve malzeme artık değiştirilemez.' : null;
}

/** The customer must not owe one job twice. */
function isWritten(visit: AppointmentRecord): string | null {
  if (visit.durum === 'iptal') return visitIsOver(visit);
  return visit.isId ? 'Bu işi bu arada başka biri yazmış; ikinci kez kaydedilmedi.' : null;
}

/** The warranty stood there already, below the fold: he learns what he has promised. */
const savedText = (total: number, paid: number, warrantyMonths: number) =>
  joinNonBlankWithDot([
    'İş kaydedildi',
    total > 0 ? formatLira(total) : '',
    paid > 0 ? `alınan ${formatLira(paid)}` : '',
    warrantyMonths > 0 ? `${formatMonthsPeriod(warrantyMonths)} garanti` : '',
  ]);
