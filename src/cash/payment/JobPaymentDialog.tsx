import { useAppState } from '#/account/appState';
import { confirmOverpayment } from '#/cash/payment/confirmOverpayment';
import { debtsAsTheyStand } from '#/cash/payment/customerDebts';
import { smallRestNote } from '#/cash/payment/paymentOutcome';
import { recordPaymentOverOpenJobs } from '#/cash/payment/recordPaymentOverOpenJobs';
import { type DebtPayment, TakePaymentDialog } from '#/cash/payment/TakePaymentDialog';
import { usePage } from '#/kit/pages/usePage';
import { formatLira } from '#/kit/text/money';
import { Note } from '#/kit/views/Note';
import { customerDisplayName, findCustomerById } from '#/model/customer';
import { isPaymentDue, type JobRecord, jobBalanceDue, jobTotal } from '#/model/job';

interface JobPaymentDialogProps {
  job: JobRecord;
  notice?: string | undefined;
  close: () => void;
}

/** Money for one job or debt. */
export function JobPaymentDialog({ job, notice, close }: JobPaymentDialogProps) {
  const { repository, customers } = useAppState();
  const { isOpen } = usePage();
  const due = jobBalanceDue(job);
  const mayLetOff = Boolean(job.imza) && repository.rights.usesCashDesk;

  async function take(payment: DebtPayment): Promise<string | null> {
    const { amount } = payment;
    const vatChoice = repository.business.fiyatKdv;
    if (amount > due && !(await confirmOverpayment(repository, { amount, due, vatChoice }))) return null;
    const latest = await debtsAsTheyStand(repository, [job]);
    if (!isOpen()) return null;
    if (!latest) {
      close();
      return null;
    }
    const customer = findCustomerById(customers.value ?? [], job.musteriId);
    const name = customer ? customerDisplayName(customer) : job.musteriAd;
    recordPaymentOverOpenJobs(repository, [{ job: latest[0]!, amount: payment.amount }], {
      ...payment,
      customerName: name,
      dayForRest: () => payment.promisedDay,
    });
    close();
    return null;
  }

  return (
    <TakePaymentDialog
      summary={`Toplam ${formatLira(jobTotal(job))} · alınan ${formatLira(job.odenen)} · kalan ${formatLira(due)}`}
      notice={notice}
      due={due}
      initialDay={isPaymentDue(job, new Date()) ? null : job.odemeGunu}
      preview={(amount) => {
        const restNote = mayLetOff && smallRestNote(amount, due);
        return restNote && <Note>{restNote}</Note>;
      }}
      onTaken={take}
      onCancel={close}
    />
  );
}
