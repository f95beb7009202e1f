import { useAppState } from '#/account/appState';
import { mayReopenCancelledAppointment, undoAppointmentCancel } from '#/data/appointmentWrites';
import { useLive } from '#/data/useLive';
import { appointmentsOfDay, noAppointmentsText } from '#/jobs/calendar/calendarDays';
import { openPlanAppointment } from '#/jobs/calendar/openPlanAppointment';
import { ScheduleRow } from '#/jobs/calendar/ScheduleRow';
import { scheduleRowTexts } from '#/jobs/calendar/scheduleRowTexts';
import type { useCalendarAppointments } from '#/jobs/calendar/useCalendarAppointments';
import { usePlanViewer } from '#/jobs/calendar/usePlanViewer';
import { Card } from '#/kit/frames/Card';
import { RowsCard } from '#/kit/frames/RowsCard';
import { DayHeading } from '#/kit/views/DayHeading';
import { IconNoticeRow } from '#/kit/views/IconNoticeRow';
import { LoadErrorNotice } from '#/kit/views/LoadErrorNotice';
import { SkeletonLines } from '#/kit/views/SkeletonBar';
import { findCustomerById } from '#/model/customer';
import IconEventAvailable from '~icons/ic/outline-event-available';

interface DayScheduleProps {
  day: Date;
  today: Date;
  onDayChanged: (day: Date) => void;
  calendar: ReturnType<typeof useCalendarAppointments>;
}

/** The chosen day of the calendar, appointment by appointment. */
export function DaySchedule({ day, today, onDayChanged, calendar }: DayScheduleProps) {
  const session = useAppState();
  const viewer = usePlanViewer();
  const { person, business, customers } = viewer;
  const progress = {
    salesAwaitingAppointment: useLive(session.salesAwaitingAppointment),
    openAppointments: useLive(session.openAppointments),
  };
  const appointments = appointmentsOfDay(calendar.appointments, day);

  return (
    <section>
      <DayHeading
        day={day}
        count={calendar.isLoadingHistory ? undefined : appointments.length}
        noun="randevu"
        onBackToToday={() => onDayChanged(today)}
        today={today}
      />
      {calendar.historyFailed && (
        <LoadErrorNotice what="geçmiş günün işleri" onReload={calendar.retryHistory} />
      )}
      {calendar.isLoadingHistory && (
        <Card>
          <SkeletonLines count={3} />
        </Card>
      )}
      {!calendar.isLoadingHistory && appointments.length === 0 && (
        <IconNoticeRow icon={IconEventAvailable} message={noAppointmentsText(day, today)} />
      )}
      {!calendar.isLoadingHistory && appointments.length > 0 && (
        <RowsCard>
          {appointments.map((one) => (
            <ScheduleRow
              key={one.id}
              {...scheduleRowTexts(one, {
                customer: findCustomerById(customers ?? [], one.musteriId),
                business,
                today,
                progress,
              })}
              onTap={() => openPlanAppointment(one, viewer)}
              onUndo={
                mayReopenCancelledAppointment(person, business, one)
                  ? () => undoAppointmentCancel(session.repository, one)
                  : undefined
              }
            />
          ))}
        </RowsCard>
      )}
    </section>
  );
}
