import { useAppState, useBusiness, useCurrentUser } from '#/account/appState';
import { customerPage } from '#/customers/pages';
import { mayReopenCancelledAppointment, undoAppointmentCancel } from '#/data/appointmentWrites';
import { useLive } from '#/data/useLive';
import { MeetingContact } from '#/jobs/meeting/MeetingContact';
import { MeetingSteps } from '#/jobs/meeting/MeetingSteps';
import { useMeetingActions } from '#/jobs/meeting/useMeetingActions';
import { appointmentEditorPage } from '#/jobs/pages';
import { CancelledAppointmentNotice } from '#/jobs/views/CancelledAppointmentNotice';
import { IconAction } from '#/kit/controls/IconAction';
import { PageColumn } from '#/kit/frames/PageColumn';
import { PageWidthBox } from '#/kit/frames/PageWidthBox';
import { TopBar } from '#/kit/frames/TopBar';
import { pushScreen } from '#/kit/pages/pageStack';
import type { AppointmentRecord } from '#/model/appointment';
import { isAppointmentOpen } from '#/model/appointmentState';
import { customerDisplayName, findCustomerById } from '#/model/customer';
import IconEdit from '~icons/ic/outline-edit-calendar';
import IconCancel from '~icons/ic/outline-event-busy';
import styles from './OpenMeeting.module.css';

/** A salesperson's visit: he goes there, talks, and a quote follows or not. */
export function OpenMeeting({ meeting }: { meeting: AppointmentRecord }) {
  const { repository, customers } = useAppState();
  const person = useCurrentUser();
  const business = useBusiness();
  const customer = findCustomerById(useLive(customers) ?? [], meeting.musteriId);
  const actions = useMeetingActions(meeting);
  const mayReopen = mayReopenCancelledAppointment(person, business, meeting);
  const name = (customer && customerDisplayName(customer)) || meeting.musteriAd || 'Müşteri';

  return (
    <>
      <TopBar
        title="Görüşme"
        actions={
          isAppointmentOpen(meeting) && (
            <>
              {customer && (
                <IconAction
                  label="Görüşmeyi düzenle"
                  icon={IconEdit}
                  onClick={() => void pushScreen(appointmentEditorPage, { customer, appointment: meeting })}
                />
              )}
              <IconAction
                label="Görüşmeyi iptal et"
                icon={IconCancel}
                onClick={actions.cancelMeetingWithReason}
              />
            </>
          )
        }
      />
      <PageWidthBox maxWidth={880}>
        <PageColumn gap={16}>
          <header className={styles.customer}>
            {customer ? (
              <button
                type="button"
                className={styles.name}
                onClick={() => pushScreen(customerPage, { customerId: customer.id })}
              >
                {name}
              </button>
            ) : (
              <h2 className={styles.name}>{name}</h2>
            )}
            {meeting.aciklama && <p className={styles.topic}>{meeting.aciklama}</p>}
            {customer?.adres && <p className={styles.address}>{customer.adres}</p>}
          </header>
          {customer && <MeetingContact customer={customer} />}
          {meeting.durum === 'iptal' ? (
            <CancelledAppointmentNotice
              appointment={meeting}
              onUndo={mayReopen ? () => undoAppointmentCancel(repository, meeting) : undefined}
            />
          ) : (
            <MeetingSteps meeting={meeting} customer={customer} actions={actions} />
          )}
        </PageColumn>
      </PageWidthBox>
    </>
  );
}
