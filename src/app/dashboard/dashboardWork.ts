import type { AttentionSession } from '#/app/attention/attentionView';
import { isLateOrOverrunning, technicianDayStatus } from '#/app/dashboard/technicianDay';
import { summarizeTaskGroups } from '#/app/dashboard/waitingForYou';
import { meetingsWithoutSeller } from '#/jobs/dispatch/dailyPlan';
import { openAppointmentsBeforeDay } from '#/jobs/earlierAppointments';
import { asItKeepsBusy, isNobodysWork } from '#/jobs/workOfDay';
import { combinedLoadState, loadStateOf, mapLoadState } from '#/kit/loadState';
import { addDays, isSameDay, startOfDay } from '#/kit/text/calendar';
import { comparePlain } from '#/kit/text/order';
import type { AppointmentRecord } from '#/model/appointment';
import {
  compareAppointmentsByTime,
  countsAsWork,
  isAppointmentOpen,
  isUnderway,
} from '#/model/appointmentState';
import {
  openReceivables,
  outstandingOnJobs,
  outstandingOnSales,
  type Receivables,
} from '#/model/receivables';
import { type TeamMember, teamTechnicians } from '#/model/rights';
import { buildWorkPipelineItems } from '#/model/workPipeline';

/** What the dashboard shows of the session's own lists. */
export function dashboardWork(
  session: AttentionSession & { readErrorBanner: { value: unknown } },
  now: Date,
) {
  const business = session.business.value;
  const hasFailed = session.readErrorBanner.value !== undefined;
  const appointments = loadStateOf(session.openAppointments.value, hasFailed);
  const jobs = (appointments.value ?? []).filter(countsAsWork);

  const sales = loadStateOf(session.salesToAddUp.value, hasFailed);
  const owed = loadStateOf(session.receivableJobs.value, hasFailed);
  const receivables = openReceivables(owed.value ?? [], sales.value ?? [], business.isletme);
  const awaitingApproval = session.quotesAwaitingApproval.value;
  const arrival = ({ hasArrived }: { hasArrived: boolean }) =>
    mapLoadState(loadStateOf(hasArrived || undefined, hasFailed), () => undefined);
  const stages = summarizeTaskGroups(
    buildWorkPipelineItems(
      {
        appointments: appointments.value ?? [],
        surveysAwaitingJob: session.surveysAwaitingJob.value,
        awaitingControl: session.jobsAwaitingCheck.value,
        quotes: [],
        awaitingApproval,
        salesAwaitingAppointment: session.salesAwaitingAppointment.value,
        receivables,
        showFinance: false,
        technicianBalances: null,
        memberName: () => '',
        customerName: () => '',
      },
      now,
    ),
  );

  return {
    hasFailed,
    appointments: mapLoadState(appointments, () => undefined),
    receivables: mapLoadState(combinedLoadState([owed, sales]), () => moneyOwed(receivables, now)),
    acceptedSales: sales,
    approvals: arrival(session.quotesAwaitingApproval),
    checks: arrival(session.jobsAwaitingCheck),
    planning: combinedLoadState([
      appointments,
      arrival(session.salesAwaitingAppointment),
      arrival(session.surveysAwaitingJob),
    ]),
    awaitingApproval,
    stages: new Map(stages.map((stage) => [stage.key, stage])),
    /** Also what somebody is at today. */
    hasEarlierWork: openAppointmentsBeforeDay(jobs, now).length > 0,
    day: teamDay(jobs, teamTechnicians(business), now),
    meetingsWithoutSeller: meetingsWithoutSeller(appointments.value ?? [], business, now).length,
  };
}
export type DashboardWork = ReturnType<typeof dashboardWork>;

function moneyOwed(receivables: Receivables, now: Date) {
  const { jobs, sales } = receivables;
  const today = startOfDay(now);
  return {
    total: outstandingOnJobs(receivables) + outstandingOnSales(receivables),
    customers: new Set([...jobs, ...sales].map((one) => one.musteriId)).size,
    overdue: jobs.filter((one) => one.odemeGunu && one.odemeGunu < today).length,
  };
}

/** Today's work, and how each technician gets on with his. */
export function teamDay(
  planned: readonly AppointmentRecord[],
  technicians: readonly TeamMember[],
  now: Date,
) {
  const jobs = asItKeepsBusy(planned, technicians, now).sort(compareAppointmentsByTime);
  const today = jobs.filter((one) => isSameDay(one.zaman, now));
  const tomorrow = jobs.filter((one) => isSameDay(one.zaman, addDays(now, 1)));
  const isUnassigned = (one: AppointmentRecord) => isNobodysWork(technicians, one);
  const members = technicians
    .filter(({ durdu }) => !durdu)
    .map(({ uid, ad }) => {
      // Who has time may have begun what was planned for later.
      const own = jobs.filter(
        (one) => one.atananUid === uid && (isSameDay(one.zaman, now) || (isUnderway(one) && one.zaman > now)),
      );
      return {
        uid,
        name: ad,
        jobCount: own.length,
        tomorrowCount: tomorrow.filter((one) => one.atananUid === uid).length,
        status: technicianDayStatus(own, now),
      };
    })
    .sort((a, b) => urgencyOf(a) - urgencyOf(b) || comparePlain(a.name, b.name));
  const done = today.filter((one) => one.durum === 'tamam').length;
  const underway = today.filter(isUnderway).length;
  return {
    today,
    carriedOver: openAppointmentsBeforeDay(jobs, now),
    isUnassigned,
    technicians: members,
    inField: members.filter(({ status }) => status.isInField).length,
    done,
    underway,
    queued: today.length - done - underway,
    late: today.filter((one) => isLateOrOverrunning(one, now)).length,
    // What the office has done itself needs nobody any more.
    unassigned: today.filter((one) => isAppointmentOpen(one) && isUnassigned(one)).length,
  };
}
export type TeamDay = ReturnType<typeof teamDay>;
export type TechnicianDay = TeamDay['technicians'][number];

/** Who needs a call comes first, who has nothing to do today last. */
function urgencyOf({ status, jobCount }: { status: { label: string }; jobCount: number }): number {
  if (status.label === 'Boşta' && jobCount === 0) return 5;
  return { Gecikti: 0, 'Süresini aştı': 0, İşte: 1, Yolda: 2, Boşta: 3 }[status.label] ?? 4;
}

/** "Bugün 7 iş, sahada 2 usta, 1 iş gecikti." */
export function todaySentence({ appointments, day }: Pick<DashboardWork, 'appointments' | 'day'>): string {
  if (appointments.phase !== 'veri') return 'Bugünün işleri yükleniyor…';
  if (day.today.length === 0) return 'Bugün planlı iş yok.';
  const late = day.late > 0 ? `, ${day.late} iş gecikti` : '';
  return `Bugün ${day.today.length} iş, sahada ${day.inField} usta${late}.`;
}
