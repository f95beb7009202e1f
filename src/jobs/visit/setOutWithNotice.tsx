import Button from '@mui/material/Button';
import Chip from '@mui/material/Chip';
import type { SessionState } from '#/account/SessionState';
import { appointmentAsOfNow } from '#/data/appointmentQueries';
import { goToVisit } from '#/data/appointmentWrites';
import { asItStands } from '#/data/asItStands';
import { onTheWayMessage } from '#/jobs/visit/visitMessages';
import { DialogFrame } from '#/kit/dialogs/DialogFrame';
import { openWhatsAppChat } from '#/kit/outside/outside';
import { openDialog } from '#/kit/pages/pageStack';
import type { PageHandle } from '#/kit/pages/usePage';
import type { AppointmentRecord } from '#/model/appointment';
import { begunMeanwhile, visitIsOver } from '#/model/appointmentState';
import type { CustomerRecord } from '#/model/customer';
import styles from './setOutWithNotice.module.css';

/** Sets out for a visit and, if wanted, tells the customer how far away one is. */
export async function setOutWithNotice(
  { repository, openAppointments }: SessionState,
  appointment: AppointmentRecord,
  customer: CustomerRecord | undefined,
  page: PageHandle<unknown>,
): Promise<void> {
  const minutes = await openDialog(OnTheWayDialog, {});
  if (minutes === undefined || !page.isOpen()) return;
  const visit = await asItStands(
    appointmentAsOfNow(repository, appointment.id),
    (latest) => visitIsOver(latest) ?? begunMeanwhile(appointment, latest),
  );
  if (!visit) return;
  goToVisit(repository, visit, 'yolda', openAppointments.value);
  if (minutes > 0 && customer) {
    await openWhatsAppChat(customer.tel, onTheWayMessage(customer, repository.business, minutes));
  }
}

/** Closes with the minutes that the customer is told, or with 0 when he isn't. */
function OnTheWayDialog({ close }: { close: (minutes?: number) => void }) {
  return (
    <DialogFrame
      title="Yola çıkıyorsun"
      actions={<Button onClick={() => close(0)}>Haber vermeden çık</Button>}
    >
      Müşteriye "yoldayım" diye haber verilsin mi? Kaç dakikada varırsın?
      <div className={styles.minutes}>
        {[15, 30, 45, 60].map((minutes) => (
          <Chip key={minutes} label={`${minutes} dk`} onClick={() => close(minutes)} />
        ))}
      </div>
    </DialogFrame>
  );
}
