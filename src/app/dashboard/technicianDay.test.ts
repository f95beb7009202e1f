import { expect, test } from 'vitest';
import { teamDay } from '#/app/dashboard/dashboardWork';
import { todayJobState } from '#/app/dashboard/dayTexts';
import { technicianDayStatus } from '#/app/dashboard/technicianDay';
import { appointment } from '#/model/appointment';
import type { Fields } from '#/model/writes';

const now = new Date('2026-12-30T12:00:00+03:00');
const at = (time: string, day = 30) => ({ toDate: () => new Date(`2026-12-${day}T${time}:00+03:00`) });
const job = (time: string, fields: Fields = {}) =>
  appointment.read(`${time} ${fields.atananUid}`, { zaman: at(time), ...fields }, now);
const started = (minutes: number) => job('10:30', { durum: 'basladi', baslama: at('10:30'), sure: minutes });
const done = job('09:00', { durum: 'tamam' });

test.each([
  ['over his planned time', [started(60)], 'Süresini aştı: başladı 10:30'],
  ['without a planned time', [started(0)], 'İşte: başladı 10:30'],
  ['on the way to one and at another', [job('10:00', { durum: 'yolda' }), started(0)], 'İşte: başladı 10:30'],
  [
    'at what he began yesterday',
    [job('10:30', { durum: 'basladi', baslama: at('16:00', 29) })],
    'İşte: başladı 29 Aralık 16:00',
  ],
  ['on the way', [job('11:00', { durum: 'yolda', yolaCikis: at('10:50') })], 'Yolda: çıktı 10:50'],
  ['16 minutes late', [done, job('11:44')], 'Gecikti: saati 11:44 idi'],
  ['15 minutes late', [done, job('11:45')], 'Boşta: sıradaki 11:45'],
  ['done', [done], 'Bitti: günün işleri bitti'],
  ['free', [], 'Boşta: bugün iş yok'],
])('a technician who is %s', (_, jobs, expected) => {
  const { label, detail } = technicianDayStatus(jobs, now);
  expect(`${label}: ${detail}`).toBe(expected);
});

test('who needs a call comes first; work of somebody who is no technician counts as nobody’s', () => {
  const technician = (uid: string) => ({
    uid,
    ad: uid,
    tarih: null,
    departmanlar: [],
    randevuVerir: false,
    durdu: false,
  });
  const day = teamDay(
    [
      job('09:00', { atananUid: 'at work', durum: 'basladi' }),
      job('09:00', { atananUid: 'late' }),
      job('09:00', { atananUid: 'done', durum: 'tamam' }),
      job('15:00', { atananUid: 'waiting' }),
      job('10:00', { atananUid: 'ahead', durum: 'yolda', zaman: at('10:00', 31) }),
      job('10:00', {
        atananUid: 'at old work',
        durum: 'basladi',
        zaman: at('10:00', 27),
        baslama: at('11:30'),
      }),
      job('10:00', { atananUid: 'free', durum: 'basladi', zaman: at('10:00', 27), baslama: at('11:30', 29) }),
      job('15:00', { atananUid: 'left last week' }),
      job('08:00', { atananUid: 'left last week', durum: 'tamam' }),
      job('08:00', { durum: 'tamam' }),
    ],
    ['free', 'done', 'waiting', 'at work', 'at old work', 'ahead', 'late'].map(technician),
    now,
  );
  expect(day.technicians.map(({ name }) => name)).toEqual([
    'late',
    'at old work',
    'at work',
    'ahead',
    'waiting',
    'done',
    'free',
  ]);
  expect(day).toMatchObject({ inField: 3, done: 3, underway: 2, queued: 3, late: 1, unassigned: 1 });
  // What somebody is at today isn't left over.
  expect(day.carriedOver.map(({ atananUid }) => atananUid)).toEqual(['free']);
});

test('work that nobody has is told as that, however late it is', () => {
  expect(todayJobState(job('09:00'), true, now).label).toBe('Atanmadı');
  expect(todayJobState(job('09:00'), false, now).label).toBe('Gecikti');
  expect(todayJobState(started(60), true, now).label).toBe('Süresini aştı');
});
