import { expect, test } from 'vitest';
import {
  changeBack,
  dropJob,
  giveJob,
  moveAppointmentToToday,
  movedSinceStep,
  moveToTodayTime,
  type PlanChange,
  planChangeWrite,
} from '#/jobs/dispatch/planSteps';
import { at, sampleJob } from '#/jobs/dispatch/sampleJob.test.support';
import type { AppointmentRecord } from '#/model/appointment';
import type { Fields } from '#/model/writes';

const repository = { path: (collection: string, id?: string) => `b/${collection}/${id}` };
const now = at('09:00');
const emre = { uid: 'emre', name: 'Emre Kaya' };
const hasan = { uid: 'hasan', name: 'Hasan Çelik' };
const nobody = { uid: null, name: '' };
const ofEmre = { atananUid: 'emre', atananAd: 'Emre Kaya' };
const job = sampleJob('10:00', { malzemeTalepId: 't1' });
const plan = { jobs: [job, sampleJob('13:00', { ...ofEmre, musteriAd: 'Can Ak', durum: 'yolda' })], now };

test.each([
  ['another hour', dropJob(job, hasan, at('11:15'), plan), 'Saati değişti: Ece Öz · 11:15', ['start']],
  ['its own hour', dropJob(job, emre, at('10:00'), plan), 'İş verildi: Ece Öz → Emre Kaya', ['assignee']],
  ['beside the hours', dropJob(job, emre, undefined, plan), 'İş verildi: Ece Öz → Emre Kaya', ['assignee']],
  [
    'an hour that is taken',
    dropJob(job, emre, at('12:15'), plan),
    'İş verildi: Ece Öz → Emre Kaya · 12:15. Aynı saatte başka işi var: 13:00 Can Ak',
    ['start', 'assignee'],
  ],
  [
    'an hour later than was promised',
    dropJob(sampleJob('10:00', { sozZamani: at('11:00') }), hasan, at('11:30'), plan),
    'Saati değişti: Ece Öz · 11:30. Müşteriye 11:00 sözü verilmişti.',
    ['start'],
  ],
  [
    'right before the next job',
    dropJob(job, emre, at('12:00'), plan),
    'İş verildi: Ece Öz → Emre Kaya · 12:00',
    ['start', 'assignee'],
  ],
  [
    'from tomorrow to today',
    dropJob(sampleJob('10:00', { zaman: at('10:00', 31) }), emre, at('15:00'), plan),
    'İş verildi: Ece Öz → Emre Kaya · Bugün · 30 Aralık Çarşamba 15:00',
    ['start', 'assignee'],
  ],
  [
    'to nobody',
    dropJob(job, nobody, at('11:00'), plan),
    'Ustadan alındı: Ece Öz · 11:00',
    ['start', 'assignee'],
  ],
  ['to nobody at its hour', giveJob(job, nobody, plan.jobs), 'Ustadan alındı: Ece Öz', ['assignee']],
  [
    'left over, to today',
    moveAppointmentToToday(sampleJob('10:00', { id: 'old', zaman: at('10:00', 28), musteriAd: '' }), plan),
    'Bugüne alındı: İş · 10:00. Aynı saatte başka işi var: 10:00 Ece Öz',
    ['start'],
  ],
  [
    'left over, to today and a colleague',
    moveAppointmentToToday(sampleJob('08:00', { zaman: at('08:00', 28) }), plan, emre),
    'Bugüne alındı: Ece Öz → Emre Kaya · 10:00',
    ['start', 'assignee'],
  ],
])('%s', (_, step, message, changed) => {
  expect(step?.message).toBe(message);
  expect(Object.keys(step!.change)).toEqual(changed);
});

test('who has the job already isn’t given it again', () => {
  expect(giveJob(job, hasan, plan.jobs)).toBeUndefined();
  expect(dropJob(job, hasan, job.zaman, plan)).toBeUndefined();
});

test('hour and person change together, and go back together', () => {
  const unassigned = sampleJob('10:00', { atananUid: null, atananAd: '' });
  const change = { start: at('11:00'), assignee: emre };
  const path = 'b/randevular/10:00';
  expect(planChangeWrite(repository, unassigned, change)).toEqual({
    path,
    update: { zaman: at('11:00'), ...ofEmre },
  });
  expect(planChangeWrite(repository, unassigned, changeBack(unassigned, change))).toEqual({
    path,
    update: { zaman: at('10:00'), atananUid: null, atananAd: '' },
  });
  expect(planChangeWrite(repository, unassigned, { assignee: emre })).toEqual({ path, update: ofEmre });
});

const yesterday = { durum: 'yolda' as const, yolaCikis: at('14:40', 29), zaman: at('15:00', 29) };
const begun = {
  ...yesterday,
  durum: 'basladi' as const,
  baslama: at('15:05', 29),
  sozZamani: at('16:00', 29),
};
const held = { ...begun, tur: 'gorusme' as const };
const waits = { durum: 'bekliyor', yolaCikis: null };
const waitsWithoutPromise = { ...waits, baslama: null, sozZamani: null };
const toColleague = (one: AppointmentRecord) => giveJob(one, emre, []);
const toAnotherHour = (one: AppointmentRecord) => dropJob(one, hasan, at('16:00', 29), plan);
const toEarlierHour = (one: AppointmentRecord) => dropJob(one, hasan, at('14:00', 29), plan);
test.each([
  ['set out for goes to today', moveAppointmentToToday, yesterday, waits],
  ['set out for goes to a colleague', toColleague, yesterday, waits],
  ['set out for gets another hour', toAnotherHour, yesterday, {}],
  ['begun goes to today', moveAppointmentToToday, begun, waitsWithoutPromise],
  ['begun goes to a colleague', toColleague, begun, waitsWithoutPromise],
  ['begun gets another hour', toAnotherHour, begun, {}],
  // Planned for tomorrow, he began it today; the office puts right what the plan says.
  ['begun comes to the day of its beginning', toAnotherHour, { ...begun, zaman: at('10:00', 30) }, {}],
  // "Yarın yine gel" follows a meeting that was held; its record is put right, too.
  ['held as a meeting goes to today', moveAppointmentToToday, held, waitsWithoutPromise],
  ['held as a meeting gets an hour later that day', toAnotherHour, held, waitsWithoutPromise],
  ['held as a meeting gets an earlier hour', toEarlierHour, held, {}],
  [
    'held as a meeting before its hour goes to a colleague',
    toColleague,
    { ...held, zaman: at('17:00', 29) },
    {},
  ],
])('what somebody had %s, and back', (_, take, fields, course) => {
  const before = sampleJob('15:00', fields);
  const { change } = take(before, plan)!;
  const courseOf = (one: PlanChange) => {
    const write = planChangeWrite(repository, before, one);
    const { zaman, atananUid, atananAd, ...rest } = (write as { update: Fields }).update;
    return rest;
  };
  expect(courseOf(change)).toEqual(course);
  const asBefore = Object.keys(course).map((key) => [key, before[key as keyof AppointmentRecord]]);
  expect(courseOf(changeBack(before, change))).toEqual(Object.fromEntries(asBefore));
});

test('whoever got it and has just set out keeps it', () => {
  const before = sampleJob('15:00', yesterday);
  const { change } = moveAppointmentToToday(before, plan, emre);
  const left = { ...before, ...ofEmre, zaman: change.start!, durum: 'bekliyor' as const, yolaCikis: null };
  expect(movedSinceStep(before, change, left)).toBeNull();
  expect(movedSinceStep(before, change, { ...left, durum: 'yolda' })).toContain('yola çıktı');
});

test.each([
  ['as the step left it', {}, null],
  ['given to a colleague', { atananUid: 'hasan' }, 'Bu iş bu arada başkasına verildi; geri alınmadı.'],
  ['taken from him', { atananUid: null }, 'Bu iş bu arada ustadan alındı; geri alınmadı.'],
  ['moved', { zaman: at('15:00') }, 'Bu işin günü bu arada 30 Aralık 15:00 oldu; geri alınmadı.'],
  ['his already', { durum: 'yolda' as const }, 'Usta bu arada yola çıktı; iş onda kaldı.'],
  ['cancelled', { durum: 'iptal' as const }, 'Bu randevu bu arada iptal edildi.'],
])('taking a step back when the job is %s', (_, meanwhile, told) => {
  const latest = { ...job, ...ofEmre, zaman: at('11:00'), ...meanwhile };
  expect(movedSinceStep(job, { start: at('11:00'), assignee: emre }, latest)).toBe(told);
});

test.each([
  ['its hour lies ahead', '10:00', '09:00', '10:00'],
  ['its hour is over', '10:00', '10:30', '11:00'],
  ['late in the evening', '10:00', '23:10', '10:00'],
])('today: %s', (_, planned, time, expected) => {
  expect(moveToTodayTime(at(planned, 28), at(time))).toEqual(at(expected));
});
