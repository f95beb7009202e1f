import { useAppState, useBusiness, useCurrentUser, useRights } from '#/account/appState';
import { RecordsNotLoadedView } from '#/account/RecordsNotLoadedView';
import { pickCustomer } from '#/customers/choice/pickCustomer';
import { useLive } from '#/data/useLive';
import { daysWithAppointments, openAppointmentsNext7DaysText } from '#/jobs/calendar/calendarDays';
import { DaySchedule } from '#/jobs/calendar/DaySchedule';
import { MonthCalendar } from '#/jobs/calendar/MonthCalendar';
import { useCalendarAppointments } from '#/jobs/calendar/useCalendarAppointments';
import { WaitingSales } from '#/jobs/calendar/WaitingSales';
import { newVisitLabel } from '#/jobs/newVisitLabel';
import { giveAppointment } from '#/jobs/planWork';
import { PageScaffold } from '#/kit/frames/PageScaffold';
import { usePage } from '#/kit/pages/usePage';
import { startOfDay } from '#/kit/text/calendar';
import { useIsWideLayout } from '#/kit/useIsWideLayout';
import { useNow } from '#/kit/useNow';
import { useShownTime } from '#/kit/useShownTime';
import { LoadingView } from '#/kit/views/LoadingView';
import { WeekStrip } from '#/kit/views/WeekStrip';
import { businessDisplayName } from '#/model/user';
import IconEvent from '~icons/ic/outline-event';
import styles from './AppointmentCalendarPage.module.css';

/** "Takvim" */
export function AppointmentCalendarPage() {
  const session = useAppState();
  const business = useBusiness();
  const person = useCurrentUser();
  const page = usePage();
  const isWide = useIsWideLayout();
  const today = startOfDay(useNow());
  const [day, setDay] = useShownTime(startOfDay);
  const calendar = useCalendarAppointments({ day, showsMonth: isWide, today });
  const problem = useLive(session.readErrorBanner);
  const { isOffice, isSalesOnly, givesAppointments } = useRights();
  const waitingSales = useLive(session.salesAwaitingAppointment);
  const busyDays = daysWithAppointments(calendar.appointments);

  async function startAppointment() {
    const customer = await pickCustomer();
    if (customer && page.isOpen()) await giveAppointment(session, { customer, initialDay: day });
  }

  return (
    <PageScaffold
      eyebrow={businessDisplayName(business)}
      title="Takvim"
      subtitle={calendar.areHere ? openAppointmentsNext7DaysText(calendar.appointments, today) : undefined}
      widthClass={isWide ? 'pano' : 'liste'}
      action={{
        label: newVisitLabel({ person, business }),
        icon: IconEvent,
        onPressed: startAppointment,
      }}
      bottom={
        !isWide && <WeekStrip selectedDay={day} onChanged={setDay} busyDays={busyDays} today={today} onDark />
      }
    >
      {calendar.areHere ? (
        <div className={styles.room}>
          <div className={styles.columns}>
            {isWide && (
              <MonthCalendar focusedDay={day} onSelect={setDay} markedDays={busyDays} today={today} />
            )}
            <div className={styles.column}>
              {business.isletme && (isOffice || isSalesOnly || givesAppointments) && (
                <WaitingSales sales={waitingSales} />
              )}
              <DaySchedule day={day} today={today} onDayChanged={setDay} calendar={calendar} />
            </div>
          </div>
        </div>
      ) : problem ? (
        <RecordsNotLoadedView />
      ) : (
        <LoadingView />
      )}
    </PageScaffold>
  );
}
