import { useMemo } from 'react';
import { EMPTY } from 'rxjs';
import { useAppState, useBusiness, useCurrentUser } from '#/account/appState';
import { watchAppointmentsBetween } from '#/data/appointmentQueries';
import { useLive } from '#/data/useLive';
import { useWatch } from '#/data/useWatch';
import { monthGridRange, partBeforeYesterday, weekRange } from '#/jobs/calendar/daySpans';
import { addDays } from '#/kit/text/calendar';
import { canSeeAppointment, usesPlanningCalendar } from '#/model/rights';

interface ShownDays {
  day: Date;
  showsMonth: boolean;
  today: Date;
}

/** The session's appointments, and those of the shown week or month that it doesn't hold. */
export function useCalendarAppointments({ day, showsMonth, today }: ShownDays) {
  const session = useAppState();
  const person = useCurrentUser();
  const business = useBusiness();
  const seesEverybodys = usesPlanningCalendar(person, business);
  const shared = useLive(seesEverybodys ? session.planningAppointments : session.openAppointments);

  const span = partBeforeYesterday(showsMonth ? monthGridRange(day) : weekRange(day), today);
  const history = useWatch(
    () => (span ? watchAppointmentsBetween(session.repository, span.start, span.end) : EMPTY),
    [session, span?.start.getTime(), span?.end.getTime()],
  );

  const appointments = useMemo(() => {
    const maySee = (one: { atananUid: string | null }) => canSeeAppointment(person, business, one);
    const known = new Set(shared?.map((one) => one.id));
    return [
      ...(shared ?? []).filter((one) => seesEverybodys || maySee(one)),
      ...(history.value ?? []).filter((one) => !known.has(one.id) && maySee(one)),
    ];
  }, [shared, history.value, person, business, seesEverybodys]);

  const isOlder = day < addDays(today, -1);
  return {
    /** False until the first list has come. */
    areHere: shared !== undefined,
    appointments,
    /** Of the chosen day. */
    historyFailed: isOlder && history.error !== undefined,
    isLoadingHistory: isOlder && history.error === undefined && history.value === undefined,
    retryHistory: history.retry,
  };
}
