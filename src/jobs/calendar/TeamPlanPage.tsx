import { EMPTY } from 'rxjs';
import { useAppState } from '#/account/appState';
import { watchAppointmentsBetween } from '#/data/appointmentQueries';
import { useLive } from '#/data/useLive';
import { useWatch } from '#/data/useWatch';
import { weekRange } from '#/jobs/calendar/daySpans';
import { openPlanAppointment } from '#/jobs/calendar/openPlanAppointment';
import { PlanDayCard } from '#/jobs/calendar/PlanDayCard';
import { PlanningSalesCard } from '#/jobs/calendar/PlanningSalesCard';
import { isInSharedPlanRange, planCards, teamPlanDaySummary } from '#/jobs/calendar/teamPlan';
import { usePlanViewer } from '#/jobs/calendar/usePlanViewer';
import { PageWidthBox } from '#/kit/frames/PageWidthBox';
import { TopBar } from '#/kit/frames/TopBar';
import { startOfDay } from '#/kit/text/calendar';
import { useNow } from '#/kit/useNow';
import { useShownTime } from '#/kit/useShownTime';
import { EmptyState } from '#/kit/views/EmptyState';
import { LoadingView } from '#/kit/views/LoadingView';
import { Note } from '#/kit/views/Note';
import { ReadErrorView } from '#/kit/views/ReadErrorView';
import { WeekStrip } from '#/kit/views/WeekStrip';
import { countsAsWork } from '#/model/appointmentState';
import { teamTechnicians, usesPlanningCalendar } from '#/model/rights';
import IconTechnician from '~icons/ic/outline-engineering';
import styles from './TeamPlanPage.module.css';

/** "Ekip planı": one day of the whole team. */
export function TeamPlanPage() {
  const session = useAppState();
  const viewer = usePlanViewer();
  const now = useNow();
  const today = startOfDay(now);
  const [day, setDay] = useShownTime(startOfDay);

  const seesEverybodys = usesPlanningCalendar(viewer.person, viewer.business);
  const shared = useLive(seesEverybodys ? session.planningAppointments : session.openAppointments);
  const problem = useLive(session.readErrorBanner);
  const week = isInSharedPlanRange(day, today) ? undefined : weekRange(day);
  const ownWeek = useWatch(
    () => (week ? watchAppointmentsBetween(session.repository, week.start, week.end) : EMPTY),
    [session, week?.start.getTime()],
  );
  const appointments = week ? ownWeek.value : shared;

  const cards = planCards(appointments ?? [], day, teamTechnicians(viewer.business), now);
  const busyDays = [...(shared ?? []), ...(ownWeek.value ?? [])].filter(countsAsWork).map((one) => one.zaman);
  const waitingSales = useLive(session.salesAwaitingAppointment);
  const progress = {
    salesAwaitingAppointment: waitingSales,
    openAppointments: useLive(session.openAppointments),
  };

  function plan() {
    if (week && ownWeek.error) {
      return <ReadErrorView title="Bu haftanın planı açılamadı" onRetry={ownWeek.retry} />;
    }
    if (!appointments) {
      if (week || !problem) return <LoadingView />;
      return <ReadErrorView title="Plan okunamadı" onRetry={() => session.retryFailedSubscriptions()} />;
    }
    return (
      <>
        {!cards.some((card) => card.kind === 'technician') && (
          <EmptyState icon={IconTechnician} message="Teknik servis departmanında usta yok." />
        )}
        <div className={styles.cards}>
          {cards.map((card) => (
            <PlanDayCard
              key={card.key}
              card={card}
              isPastDay={day < today}
              now={now}
              progress={progress}
              onTap={({ id }) => openPlanAppointment(appointments.find((one) => one.id === id)!, viewer)}
            />
          ))}
        </div>
      </>
    );
  }

  return (
    <>
      <TopBar title="Ekip planı" />
      <PageWidthBox maxWidth={1180}>
        <div className={styles.body}>
          <WeekStrip selectedDay={day} onChanged={setDay} busyDays={busyDays} today={today} compact />
          <Note>{teamPlanDaySummary(day, today, cards)}</Note>
          <PlanningSalesCard sales={waitingSales} isFolded={day.getTime() !== today.getTime()} />
          {plan()}
        </div>
      </PageWidthBox>
    </>
  );
}
