import { expect, test } from 'vitest';
import { planCards } from '#/jobs/calendar/teamPlan';
import { dailyPlan } from '#/jobs/dispatch/dailyPlan';
import { at, sampleJob, technicians } from '#/jobs/dispatch/sampleJob.test.support';
import { technicianCandidates, technicianChoiceLine } from '#/jobs/dispatch/technicianCandidates';
import { asItKeepsBusy, visitsOfDay } from '#/jobs/workOfDay';
import { addDays } from '#/kit/text/calendar';
import { formatDayMonthTime, formatTimeHm } from '#/kit/text/dates';
import type { AppointmentRecord } from '#/model/appointment';

const now = at('10:30');
const begun = { durum: 'basladi', yolaCikis: at('09:40'), baslama: at('10:05') } as const;
/** Planned for three days ago. */
const leftOver = (fields: Partial<AppointmentRecord>) =>
  sampleJob('14:00', { zaman: at('14:00', 27), ...fields });

test.each([
  ['begun today', leftOver(begun), '30 Aralık 10:05'],
  ['on the way today', leftOver({ durum: 'yolda', yolaCikis: at('09:40') }), '30 Aralık 09:40'],
  ['tomorrow’s, begun today', sampleJob('14:00', { ...begun, zaman: at('14:00', 31) }), '30 Aralık 10:05'],
  ['today’s, begun hours before', sampleJob('14:00', begun), '30 Aralık 10:05'],
  ['today’s, begun in time', sampleJob('10:15', begun), '30 Aralık 10:15'],
  ['today’s, begun late', sampleJob('09:00', begun), '30 Aralık 09:00'],
  ['today’s, on the way', sampleJob('14:00', { durum: 'yolda', yolaCikis: at('09:40') }), '30 Aralık 14:00'],
  ['forgotten yesterday', leftOver({ ...begun, baslama: at('10:05', 29) }), '27 Aralık 14:00'],
  ['not begun', leftOver({}), '27 Aralık 14:00'],
  ['finished', leftOver({ ...begun, durum: 'tamam' }), '27 Aralık 14:00'],
  ['a meeting', leftOver({ ...begun, tur: 'gorusme' }), '27 Aralık 14:00'],
  ['of somebody who has left', leftOver({ ...begun, atananUid: 'who-left' }), '27 Aralık 14:00'],
])('where a visit keeps somebody busy: %s', (_, visit, expected) => {
  const [shown] = asItKeepsBusy([visit], technicians, now);
  expect(formatDayMonthTime(shown!.zaman)).toBe(expected);
});

test('who is at left-over work is busy today on the plan, in the team’s day and for a new job', () => {
  const visit = leftOver(begun);
  const plan = dailyPlan([visit], technicians, now);
  expect([plan.today.length, plan.inField, plan.overdue]).toEqual([1, 1, []]);
  expect(dailyPlan([visit], technicians, at('09:00', 31)).overdue).toEqual([visit]);

  const jobsOn = (days: number) =>
    planCards([visit], addDays(at('00:00'), days), technicians, now).map((card) => card.appointments.length);
  expect([jobsOn(0), jobsOn(-3)]).toEqual([
    [0, 1],
    [0, 1],
  ]);

  // He may not finish today what was planned for tomorrow.
  const begunEarly = sampleJob('14:00', { ...begun, zaman: at('14:00', 31) });
  const hoursOn = (day: number) =>
    visitsOfDay([begunEarly], at('00:00', day), technicians, now).map(({ zaman }) => formatTimeHm(zaman));
  expect([hoursOn(30), hoursOn(31)]).toEqual([['10:05'], ['14:00']]);

  const linesAt = (time: string) =>
    technicianCandidates(sampleJob(time, { id: 'new', atananUid: null }), at(time), technicians, [visit]).map(
      (one) => technicianChoiceLine(one, at(time)),
    );
  expect(linesAt('11:00')).toEqual(["0 iş · 11:00'de boş", "1 iş · 11:00'de Ece Öz işinde"]);
  expect(linesAt('11:30')).toEqual(["0 iş · 11:30'da boş", "1 iş · 11:30'da boş"]);
});
