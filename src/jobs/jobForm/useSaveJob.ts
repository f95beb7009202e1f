import { useState } from 'react';
import { useAppState } from '#/account/appState';
import { paidAmount } from '#/cash/payment/paymentOutcome';
import { newId } from '#/data/query';
import { nextServiceFormNumber } from '#/data/serviceFormNumber';
import { jobPage } from '#/field/pages';
import { jobFormProblem } from '#/jobs/jobForm/jobForm';
import { jobFromForm } from '#/jobs/jobForm/jobFromForm';
import { type JobEditor, lastWarrantyKey } from '#/jobs/jobForm/useJobEditor';
import { finishJobWithPayment } from '#/jobs/record/finishJobWithPayment';
import { showSnackMessage } from '#/kit/dialogs/showSnackMessage';
import { replaceScreen } from '#/kit/pages/pageStack';
import { usePage } from '#/kit/pages/usePage';
import { formatLira } from '#/kit/text/money';
import { joinNonBlankWithDot } from '#/kit/text/phrases';
import { visitIsOver } from '#/model/appointmentState';
import { customerDisplayName, findCustomerById } from '#/model/customer';
import { writePreference } from '#/platform/preferences';

/** What the form's buttons do. The page goes as soon as the job is on its way. */
export function useSaveJob(editor: JobEditor) {
  const { repository, customers } = useAppState();
  const page = usePage();
  const [id] = useState(() => editor.opened.job?.id ?? newId());
  const { opened, isNew, isTeam, form, total, devices } = editor;
  const { job: before, appointment, customerId } = opened;

  return function saveJob(send: boolean) {
    // A second tap may arrive before the page is gone.
    if (!page.isOpen()) return;
    const problem = jobFormProblem(form, isNew);
    editor.setProblem(problem);
    if (problem) return;
    const overtaken = whatCameBetween();
    if (overtaken) return showSnackMessage(overtaken);

    const formNo = isTeam || before?.formNo ? null : nextServiceFormNumber(repository);
    const customer = findCustomerById(customers.value ?? [], customerId);
    // A visit may outlive its customer's record: the job then carries his name itself.
    const isGone = isNew && appointment && customers.value && !customer;
    const job = {
      ...jobFromForm({ id, form, opened, devices, formNo }),
      ...(isGone && { musteriAd: appointment.musteriAd || 'Müşteri' }),
    };
    const amount = isNew && total > 0 ? paidAmount(form.payment, total) : 0;
    const { method, wholesaler } = form.payment;
    finishJobWithPayment(repository, {
      job,
      before,
      customerName: customer ? customerDisplayName(customer) : job.musteriAd,
      payment: { amount, method, wholesaler },
    });
    if (isNew) writePreference(lastWarrantyKey(repository.person.id), form.garantiAy).catch(() => {});

    if (send || (isNew && appointment)) {
      void replaceScreen(jobPage, { jobId: id, ...(appointment && { appointmentId: appointment.id }) });
      return;
    }
    page.close();
    showSnackMessage(isNew ? savedText(total, amount) : 'İş kaydı güncellendi.');
  };

  /** The page follows what others save meanwhile: the customer must not owe one job twice. */
  function whatCameBetween(): string | null {
    if (isNew && appointment?.durum === 'iptal') return visitIsOver(appointment);
    if (isNew && !appointment && customers.value && !findCustomerById(customers.value, customerId)) {
      return 'Müşteri bu arada silinmiş; iş kaydedilmedi.';
    }
    if (isNew && appointment?.isId) return 'Bu işi bu arada başka biri yazmış; ikinci kez kaydedilmedi.';
    if (before?.iptal) return 'İş bu arada iptal edilmiş; değişiklik kaydedilmedi.';
    if (before?.imza) return 'Müşteri işi bu arada imzalamış; tutar ve malzeme artık değiştirilemez.';
    return null;
  }
}

const savedText = (total: number, paid: number) =>
  joinNonBlankWithDot([
    'İş kaydedildi',
    total > 0 ? formatLira(total) : '',
    paid > 0 ? `alınan ${formatLira(paid)}` : '',
  ]);
