import { useAppState } from '#/account/appState';
import { debtsAsTheyStand } from '#/cash/payment/customerDebts';
import { allocateOldestFirst, type JobShare } from '#/cash/payment/jobPaymentWrites';
import { recordPaymentOverOpenJobs } from '#/cash/payment/recordPaymentOverOpenJobs';
import { type DebtPayment, TakePaymentDialog } from '#/cash/payment/TakePaymentDialog';
import { usePage } from '#/kit/pages/usePage';
import { formatDayNearNow } from '#/kit/text/dates';
import { formatLira } from '#/kit/text/money';
import { sumOf } from '#/kit/text/numbers';
import { type CustomerRecord, customerDisplayName } from '#/model/customer';
import { type JobRecord, jobBalanceDue, jobWorkSummary } from '#/model/job';
import styles from './payment.module.css';

interface OpenDebtsPaymentDialogProps {
  customer: CustomerRecord;
  debts: readonly JobRecord[];
  notice: string | undefined;
  close: () => void;
}

/** "10 Mart Klima bakımı: 300 ₺ (kalan 200 ₺)", with the year when it isn't this one. */
function debtShareLine({ job, amount }: JobShare): string {
  const day = formatDayNearNow(job.tarih, new Date());
  const left = jobBalanceDue(job) - amount;
  const rest = left >= 1 ? ` (kalan ${formatLira(left)})` : '';
  return `${day} ${jobWorkSummary(job)}: ${formatLira(amount)}${rest}`;
}

/** One sum for all that a customer owes, the oldest debt first. */
export function OpenDebtsPaymentDialog({ customer, debts, notice, close }: OpenDebtsPaymentDialogProps) {
  const { repository } = useAppState();
  const { isOpen } = usePage();
  const total = sumOf(debts, jobBalanceDue);

  async function take(payment: DebtPayment): Promise<string | null> {
    if (payment.amount > total) return `Toplam borç ${formatLira(total)}; daha fazlası yazılamaz.`;
    const latest = await debtsAsTheyStand(repository, debts);
    if (!isOpen()) return null;
    if (!latest) {
      close();
      return null;
    }
    recordPaymentOverOpenJobs(repository, allocateOldestFirst(latest, payment.amount), {
      ...payment,
      customerName: customerDisplayName(customer),
      dayForRest: (job) => payment.promisedDay ?? job.odemeGunu,
    });
    close();
    return null;
  }

  return (
    <TakePaymentDialog
      summary={`${debts.length} açık kayıt · toplam borç ${formatLira(total)}`}
      notice={notice}
      due={total}
      preview={(amount) => (
        <div className={styles.shares}>
          <p>En eski borçtan başlayarak kapatılır:</p>
          <ul>
            {allocateOldestFirst(debts, amount).map((share) => (
              <li key={share.job.id}>{debtShareLine(share)}</li>
            ))}
          </ul>
        </div>
      )}
      onTaken={take}
      onCancel={close}
    />
  );
}
