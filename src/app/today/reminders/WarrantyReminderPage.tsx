import Button from '@mui/material/Button';
import { useAppState } from '#/account/appState';
import { warrantyStatusText } from '#/app/today/due/dueTexts';
import { ReminderPage } from '#/app/today/reminders/ReminderPage';
import { trackPendingWrite } from '#/data/pendingWrites';
import { useLive } from '#/data/useLive';
import { showSnackMessage } from '#/kit/dialogs/showSnackMessage';
import { usePage } from '#/kit/pages/usePage';
import { formatDateLong } from '#/kit/text/dates';
import type { CustomerRecord } from '#/model/customer';
import { type JobRecord, jobWorkSummary } from '#/model/job';
import { warrantyReminderText } from '#/notify/reminderTexts';

/** "Garanti hatırlat": a check-up is offered before the warranty of a job ends. */
export function WarrantyReminderPage({ job, customer }: { job: JobRecord; customer: CustomerRecord }) {
  const { repository, business, devices } = useAppState();
  const page = usePage();
  const device = useLive(devices)?.find((one) => one.id === job.cihazId);

  const markWarrantyReminded = () =>
    trackPendingWrite(
      [{ path: repository.path('isler', job.id), update: { garantiHatirlatildi: true } }],
      'Garanti hatırlatması',
    );
  function dropWarrantyReminder() {
    markWarrantyReminded();
    showSnackMessage('Bu iş garanti listesinden çıkarıldı.');
    page.close();
  }

  return (
    <ReminderPage
      title="Garanti hatırlat"
      customer={customer}
      device={device}
      summary={[
        jobWorkSummary(job),
        job.cihazBaslik,
        `iş ${formatDateLong(job.tarih)}`,
        warrantyStatusText(job, new Date()),
      ]}
      preparedMessage={() => warrantyReminderText(job, new Date(), { customer, business: business.value })}
      onReminded={markWarrantyReminded}
      onPlanned={markWarrantyReminded}
    >
      <Button onClick={dropWarrantyReminder}>Hatırlatma gönderme, listeden çıkar</Button>
    </ReminderPage>
  );
}
