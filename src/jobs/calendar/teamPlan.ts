import { openAppointmentsBeforeDay } from '#/jobs/earlierAppointments';
import { isNobodysWork, isWorkOf, techniciansOfDay, visitsOfDay } from '#/jobs/workOfDay';
import { daysBetween } from '#/kit/text/calendar';
import { formatDayMonthWeekday } from '#/kit/text/dates';
import { sumOf } from '#/kit/text/numbers';
import { joinNonBlankWithDot } from '#/kit/text/phrases';
import type { AppointmentRecord } from '#/model/appointment';
import { meetingOutcomeText, type SalesProgress } from '#/model/appointmentMarks';
import { appointmentStateLabel, countsAsWork } from '#/model/appointmentState';
import type { TeamMember } from '#/model/rights';
import { whoGoes } from '#/model/technicianWhoLeft';
import type { UserRecord } from '#/model/user';

/** The session's lists reach from yesterday to two weeks ahead for sure; other weeks are asked for. */
export function isInSharedPlanRange(day: Date, today: Date): boolean {
  const ahead = daysBetween(day, today);
  return ahead >= -1 && ahead <= 13;
}

export interface PlanCard {
  kind: 'technician' | 'unassigned' | 'meetings';
  /** The technician's uid, or the kind. */
  key: string;
  name: string;
  appointments: AppointmentRecord[];
}

/** A card for each technician, busy or not; the others, and who has left, only when they hold something. */
export function planCards(
  appointments: readonly AppointmentRecord[],
  day: Date,
  technicians: readonly TeamMember[],
  now: Date,
): PlanCard[] {
  const ofDay = visitsOfDay(appointments, day, technicians, now);
  const work = ofDay.filter(countsAsWork);
  const others: PlanCard[] = [
    {
      kind: 'unassigned',
      key: 'unassigned',
      name: 'Usta atanmamış',
      appointments: work.filter((one) => isNobodysWork(technicians, one)),
    },
    {
      kind: 'meetings',
      key: 'meetings',
      name: 'Satış görüşmeleri',
      appointments: ofDay.filter((one) => one.tur === 'gorusme'),
    },
  ];
  return [
    ...techniciansOfDay(technicians, work).map(
      (technician): PlanCard => ({
        kind: 'technician',
        key: technician.uid,
        name: technician.ad,
        appointments: work.filter((one) => isWorkOf(technician, one)),
      }),
    ),
    ...others.filter((card) => card.appointments.length > 0),
  ];
}

/** "30 Aralık Çarşamba · bugün · 3 usta · 7 iş" */
export function teamPlanDaySummary(day: Date, today: Date, cards: PlanCard[]): string {
  const technicians = cards.filter((card) => card.kind === 'technician').length;
  const jobs = sumOf(
    cards.filter((card) => card.kind !== 'meetings'),
    (card) => card.appointments.length,
  );
  const near = { [-1]: 'dün', 0: 'bugün', 1: 'yarın' }[daysBetween(day, today)] ?? '';
  return joinNonBlankWithDot([formatDayMonthWeekday(day), near, `${technicians} usta`, `${jobs} iş`]);
}

export function planRowStateText(one: AppointmentRecord, now: Date): string {
  if (openAppointmentsBeforeDay([one], now).length === 0) return appointmentStateLabel(one);
  const days = daysBetween(now, one.zaman);
  const state = one.durum === 'basladi' ? 'Bitirilmedi' : 'Yapılmadı';
  return `${state} · ${days > 1 ? `${days} gün önceden` : 'dünden'} kaldı`;
}

/** Below the customer's name, and at the end of the row. What simply lies ahead has no state. */
export function planRowTexts(
  one: AppointmentRecord,
  now: Date,
  { business, ...progress }: SalesProgress & { business: UserRecord },
) {
  const isMeeting = one.tur === 'gorusme';
  const state = isMeeting ? meetingOutcomeText(one, progress) : planRowStateText(one, now);
  return {
    detail: joinNonBlankWithDot([isMeeting ? whoGoes(one, business) : '', one.aciklama, one.musteriAdres]),
    state: state === 'Bekliyor' ? '' : state,
  };
}
