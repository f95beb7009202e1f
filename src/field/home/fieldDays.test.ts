import { expect, test } from 'vitest';
import { fieldDaySentence, fieldDays } from '#/field/home/fieldDays';
import { currentJobLabel } from '#/field/home/fieldJobTexts';
import { appointment } from '#/model/appointment';

const now = new Date('2026-03-11T09:00:00+03:00');

/** "dun:yolda" is a job of yesterday whose technician is on his way; its name is its id. */
const days = { gecen: -6, dun: -1, bugun: 0, yarin: 1, sonra: 4 };
function jobsOf(plan: string) {
  return plan.split(' ').map((name, index) => {
    const [day, durum, kontrol] = name.split(':');
    const zaman = new Date(now.getTime() + days[day as keyof typeof days] * 86_400_000 + index * 60_000);
    return { ...appointment.read(name, { durum, kontrol }, now), zaman };
  });
}
const names = (jobs: readonly { id: string }[]) => jobs.map(({ id }) => id).join(' ');

test.each([
  // His jobs by time; what is overdue; his days; the current job.
  [
    'bugun:tamam bugun:bekliyor bugun:basladi',
    '',
    ['bugun:basladi bugun:bekliyor bugun:tamam'],
    'ŞU ANKİ İŞİN',
  ],
  ['bugun:bekliyor bugun:iptal bugun:yolda', '', ['bugun:yolda bugun:bekliyor'], 'ŞU ANKİ İŞİN'],
  ['dun:bekliyor dun:yolda bugun:bekliyor', 'dun:bekliyor', ['dun:yolda bugun:bekliyor'], 'ŞU ANKİ İŞİN'],
  ['bugun:bekliyor yarin:basladi', '', ['yarin:basladi bugun:bekliyor'], 'ŞU ANKİ İŞİN'],
  ['gecen:tamam:eksik gecen:tamam dun:tamam:tamam', 'gecen:tamam:eksik', [], undefined],
  [
    'bugun:tamam yarin:bekliyor yarin:tamam sonra:bekliyor',
    '',
    ['bugun:tamam', 'yarin:bekliyor yarin:tamam', 'sonra:bekliyor'],
    'SIRADAKİ İŞİN · YARIN · 12 MART PERŞEMBE',
  ],
])('%s', (plan, overdue, groups, label) => {
  const found = fieldDays(jobsOf(plan), now);
  expect(names(found.overdue)).toBe(overdue);
  expect(found.days.map(({ jobs }) => names(jobs))).toEqual(groups);
  expect(found.current && currentJobLabel(found.current, now)).toBe(label);
});

test('whom he has left, since nobody opened, is not the current one any more', () => {
  const at = (minutes: number) => new Date(now.getTime() + minutes * 60_000);
  const [nobodyOpened, next, last] = jobsOf('bugun:basladi bugun:basladi bugun:yolda');
  Object.assign(nobodyOpened!, { yolaCikis: at(0), baslama: at(20) });
  Object.assign(next!, { yolaCikis: at(30), baslama: at(50) });
  expect(fieldDays([nobodyOpened!, next!], now).current).toBe(next);
  Object.assign(last!, { yolaCikis: at(60) });
  expect(fieldDays([nobodyOpened!, next!, last!], now).current).toBe(last);
});

test.each([
  ['yarin:bekliyor', 'Bugün işin yok.'],
  ['bugun:bekliyor', 'Bugün 1 işin var.'],
  ['yarin:basladi sonra:bekliyor', 'Bugün 1 işin var.'],
  [
    'dun:bekliyor dun:yolda bugun:tamam bugun:bekliyor bugun:bekliyor bugun:bekliyor',
    'Bugün 6 işin var, 2 tanesi dünden kaldı, 1 tanesi bitti.',
  ],
  ['gecen:bekliyor dun:bekliyor', 'Bugün 2 işin var, 2 tanesi önceki günlerden kaldı.'],
])('%s: %s', (plan, sentence) => {
  expect(fieldDaySentence(fieldDays(jobsOf(plan), now).figures)).toBe(sentence);
});
