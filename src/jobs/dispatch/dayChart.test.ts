import { expect, test } from 'vitest';
import {
  chartHourWindow,
  chartJobEnd,
  chartScale,
  chartTimeAtOffset,
  dayChartRows,
  isLessThanStep,
  labelWidth,
  packChartLanes,
} from '#/jobs/dispatch/dayChart';
import { findDayOverlaps, overlappingJobIds } from '#/jobs/dispatch/dayOverlaps';
import { jobProgress } from '#/jobs/dispatch/jobProgress';
import { at, sampleJob, technicians } from '#/jobs/dispatch/sampleJob.test.support';

test.each([
  ['an empty day, seen early', [], '07:00', 8, 19],
  ['an empty day, seen late', [], '21:10', 8, 22],
  ['a morning', [sampleJob('10:00', { sure: 90 })], '07:00', 10, 18],
  ['an evening', [sampleJob('17:00')], '09:00', 16, 24],
  ['a job that is long over', [sampleJob('09:00')], '14:00', 9, 17],
  ['work past midnight', [sampleJob('12:00'), sampleJob('23:30')], '09:00', 12, 24],
])('hours shown: %s', (_, jobs, now, first, end) => {
  expect(chartHourWindow(jobs, at(now))).toEqual({ first, end });
});

test.each([
  ['10:50', {}, 'Planlı'],
  ['10:30', {}, 'Gecikti'],
  ['10:30', { durum: 'yolda' }, 'Yolda'],
  ['10:30', { durum: 'basladi', baslama: at('10:35') }, 'İşte'],
  ['09:00', { durum: 'basladi', baslama: at('09:05') }, 'Süresini aştı'],
  ['09:00', { durum: 'tamam', baslama: at('09:05') }, 'Bitti'],
] as const)('a job of %s with %j is called "%s" at 11:00', (time, fields, word) => {
  expect(jobProgress(sampleJob(time, fields), at('11:00')).text).toBe(word);
});

test('finished work is as long as it took', () => {
  const done = { durum: 'tamam', baslama: at('13:00'), kapanis: at('15:30') } as const;
  expect(chartJobEnd(sampleJob('09:00', done))).toEqual(at('11:30'));
  expect(chartJobEnd(sampleJob('09:00', { sure: 0 }))).toEqual(at('10:00'));
  // Begun yesterday and moved to today, it doesn't run through the night.
  expect(chartJobEnd(sampleJob('13:30', { ...done, baslama: at('13:40', 29) }))).toEqual(at('15:30'));
});

const scaleOf = (pixelsPerMinute: number) =>
  chartScale({ first: 8, end: 19 }, labelWidth + 11 * 60 * pixelsPerMinute);

test.each([
  ['a little past the hour', 127.4, '10:00'],
  ['halfway to the quarter', 127.5, '10:15'],
  ['beyond the last hour', 900, '18:45'],
  ['before the first', -10, '08:00'],
])('dropped %s', (_, minutes, expected) => {
  expect(chartTimeAtOffset(minutes * 2, at('07:00'), scaleOf(2))).toEqual(at(expected));
});

test('a slip is shorter than a quarter of an hour', () => {
  expect([-29, 0, 29, 30, -31].map((way) => isLessThanStep(way, scaleOf(2)))).toEqual([
    true,
    true,
    true,
    false,
    false,
  ]);
});

test('jobs that would cover each other get lanes of their own', () => {
  const jobs = [sampleJob('09:00'), sampleJob('09:30', { sure: 30 }), sampleJob('10:00')];
  const lanes = (pixelsPerMinute: number) =>
    packChartLanes(jobs, scaleOf(pixelsPerMinute)).placed.map(({ lane }) => lane);
  expect(lanes(2)).toEqual([0, 1, 0]);
  // So narrow, the first job covers a little of the next hour.
  expect(lanes(1)).toEqual([0, 1, 2]);
});

test('work of somebody who left stands in the last row', () => {
  const jobs = [sampleJob('09:00'), sampleJob('10:00', { atananUid: 'who-left' })];
  expect(dayChartRows(technicians, jobs).map((row) => [row.name, row.jobs.length])).toEqual([
    ['Emre Kaya', 0],
    ['Hasan Çelik', 1],
    ['Atanmamış', 1],
  ]);
});

test('overlaps: a long job runs on behind a short one, what is done stands in nobody’s way', () => {
  const overlaps = findDayOverlaps([
    sampleJob('10:30'),
    sampleJob('08:00', { sure: 180 }),
    sampleJob('09:00', { sure: 30 }),
    sampleJob('11:30'),
    sampleJob('11:45', { durum: 'tamam' }),
    sampleJob('12:00', { tur: 'gorusme' }),
  ]);
  expect([...overlaps].map(([id, earlier]) => [id, earlier.id])).toEqual([
    ['09:00', '08:00'],
    ['10:30', '08:00'],
  ]);
  expect(overlappingJobIds(overlaps)).toEqual(new Set(['09:00', '08:00', '10:30']));
});
