/*
 * Lets the user remind a customer of a device's maintenance, or settle it in another way.
 * ReminderPage carries the message, the call and the appointment; this page supplies the text and
 * the two other ways out. Sending and skipping both end in the same write, which puts the device
 * off for a number of days.
 */
import Button from '@mui/material/Button';
import { useAppState } from '#/account/appState';
import { useTrades } from '#/account/useTrades';
import { pickMaintenanceWorkKind } from '#/app/today/reminders/pickMaintenanceWorkKind';
import { ReminderPage } from '#/app/today/reminders/ReminderPage';
import { trackPendingWrite } from '#/data/pendingWrites';
import { jobFormPage } from '#/jobs/pages';
import { showSnackMessage } from '#/kit/dialogs/showSnackMessage';
import { replaceScreen } from '#/kit/pages/pageStack';
import { usePage } from '#/kit/pages/usePage';
import { formatDateLong } from '#/kit/text/dates';
import type { CustomerRecord } from '#/model/customer';
import { type CustomerDeviceRecord, deviceLine } from '#/model/device';
import { maintenanceWorkKindsFor, workKindsForDevice } from '#/model/serviceCategories/lookups';
import { maintenanceReminderText } from '#/notify/reminderTexts';

/**
 * One day in milliseconds, to be added to Date.now().
 */
const day = 24 * 3_600_000;

interface MaintenanceReminderPageProps {
  device: CustomerDeviceRecord;
  customer: CustomerRecord;
}

/** "Bakım hatırlat": asks the customer for a day, or puts the device off. */
export function MaintenanceReminderPage({ device, customer }: MaintenanceReminderPageProps) {
  const { repository, business } = useAppState();
  const page = usePage();
  // Needed for the job form: the trades give the device's work kinds, from which one is chosen in
  // advance when the maintenance has already been done.
  const trades = useTrades();

  // Sets the moment until which the device is held back from the due list, counted from now and
  // not from the due date. A later call overwrites an earlier one.
  const snoozeMaintenanceReminder = (days: number) =>
    trackPendingWrite(
      [
        {
          path: repository.path('cihazlar', device.id),
          update: { bekletBitis: new Date(Date.now() + days * day) },
        },
      ],
      'Bakım hatırlatması',
    );
  // The write isn't awaited: the message appears and the page closes at once. Skipping holds the
  // device back for 30 days, an opened chat for 14, so that a customer who doesn't answer comes up
  // again sooner.
  function skipMaintenanceReminder() {
    snoozeMaintenanceReminder(30);
    showSnackMessage('30 gün sonra yeniden hatırlatılacak. Cihaz artık yoksa kartında hatırlatmayı kapat.');
    page.close();
  }

  return (
    <ReminderPage
      title="Bakım hatırlat"
      customer={customer}
      device={device}
      summary={[
        deviceLine(device),
        device.konum,
        `son bakım ${formatDateLong(device.sonBakim ?? device.olusturma)}`,
      ]}
      preparedMessage={() => maintenanceReminderText(device, { customer, business: business.value })}
      onReminded={() => snoozeMaintenanceReminder(14)}
    >
      <Button variant="outlined" onClick={skipMaintenanceReminder}>
        Bu sefer atla
      </Button>
      <Button
        variant="outlined"
        onClick={() =>
          replaceScreen(jobFormPage, {
            customer,
            device,
            workKinds: [
              pickMaintenanceWorkKind(
                workKindsForDevice(trades, device),
                maintenanceWorkKindsFor(trades, device),
              ),
            ],
          })
        }
      >
        Bakım zaten yapıldı
      </Button>
    </ReminderPage>
  );
}
