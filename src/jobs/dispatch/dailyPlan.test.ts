import { expect, test } from 'vitest';
import {
  dailyPlan,
  dailyPlanSentences,
  meetingsWithoutSeller,
  unassignedPhrase,
} from '#/jobs/dispatch/dailyPlan';
import { dayChartRows } from '#/jobs/dispatch/dayChart';
import { at, sampleJob, technicians } from '#/jobs/dispatch/sampleJob.test.support';
import {
  appointmentPickerSummary,
  technicianCandidates,
  technicianChoiceLine,
} from '#/jobs/dispatch/technicianCandidates';
import { readUserProfile } from '#/model/user';

const now = at('10:00');

test('the day in a few sentences', () => {
  const jobs = [
    sampleJob('09:44'),
    sampleJob('09:50'),
    sampleJob('08:00', { durum: 'basladi', sure: 60 }),
    // Begun yesterday, and moved to today.
    sampleJob('09:30', { durum: 'basladi', baslama: at('13:00', 29) }),
    sampleJob('08:30', { durum: 'iptal' }),
    sampleJob('11:00', { tur: 'gorusme' }),
    sampleJob('12:00', { atananUid: 'who-left' }),
    sampleJob('13:00', { zaman: at('13:00', 31), atananUid: null }),
    sampleJob('14:00', { zaman: at('14:00', 29) }),
    sampleJob('15:00', { zaman: at('15:00', 29), durum: 'tamam' }),
  ];
  const plan = dailyPlan(jobs, technicians, now);
  expect(dailyPlanSentences(plan, 0)).toBe(
    '2 usta, 5 iş. 1 iş gecikti. 1 iş planlı süresini aştı. 2 iş henüz bir ustaya verilmedi (1 bugün, 1 ileri tarihli).',
  );
  expect(plan.overdue.map(({ id }) => id)).toEqual(['14:00']);
  expect(dailyPlanSentences(dailyPlan([], technicians, now), 2)).toBe(
    '2 usta, 0 iş. 2 satış iş günü bekliyor.',
  );
  expect([unassignedPhrase(1, 1), unassignedPhrase(3, 3), unassignedPhrase(3, 0)]).toEqual([
    'bugün',
    'hepsi bugün',
    'ileri tarihli',
  ]);
});

test('what is open with somebody who has left is unassigned; what he finished today stays his', () => {
  const [emre, hasan] = [{ ...technicians[0]!, durdu: true }, technicians[1]!];
  const open = sampleJob('12:00', { atananUid: 'emre' });
  const done = sampleJob('09:00', { atananUid: 'emre', durum: 'tamam' });
  const plan = dailyPlan([open], [emre, hasan], now);
  expect([plan.technicians, plan.unassigned]).toEqual([[hasan], [open]]);
  const { today, technicians: shown } = dailyPlan([open, done], [emre, hasan], now);
  expect(dayChartRows(shown, today).map(({ name, jobs }) => [name, ...jobs])).toEqual([
    ['Emre Kaya', done],
    ['Hasan Çelik'],
    ['Atanmamış', open],
  ]);
});

test('a meeting needs somebody who sells; where nobody does, the office goes', () => {
  const member = (departmanlar: string[], durdu = false) => ({ departmanlar, durdu });
  const ekip = { ayse: member(['satis']), left: member(['satis'], true), cem: member(['ofis']) };
  const meetings = ['ayse', 'left', 'cem', 'patron', null].map((atananUid) =>
    sampleJob('15:00', { id: `${atananUid}`, tur: 'gorusme', atananUid }),
  );
  const past = sampleJob('15:00', { tur: 'gorusme', atananUid: null, zaman: at('15:00', 29) });
  const waiting = (team: object) => {
    const business = readUserProfile('patron', { isletme: true, ekip: team });
    return meetingsWithoutSeller([...meetings, past], business, now).map(({ id }) => id);
  };
  expect(waiting(ekip)).toEqual(['left', 'cem', 'null']);
  expect(waiting({ left: ekip.left, cem: ekip.cem })).toEqual(['ayse', 'left', 'null']);
});

test('who could do a job: the free first, with fewer jobs, then the busy, last whoever has it', () => {
  const member = (uid: string) => ({ ...technicians[0]!, uid, ad: uid });
  const job = sampleJob('14:30', { atananUid: 'Ali', cihazBaslik: 'Kombi', sure: 90 });
  const candidates = technicianCandidates(job, job.zaman, ['Ali', 'Can', 'Ece', 'Ufuk', 'Ömer'].map(member), [
    job,
    sampleJob('15:00', { atananUid: 'Can', musteriAd: ' ' }),
    sampleJob('08:00', { atananUid: 'Ece', durum: 'tamam' }),
    sampleJob('09:00', { atananUid: 'Ömer' }),
  ]);
  expect(candidates.map((one) => `${one.name} ${technicianChoiceLine(one, job.zaman)}`)).toEqual([
    "Ufuk 0 iş · 14:30'da boş",
    "Ece 1 iş · 14:30'da boş",
    "Ömer 1 iş · 14:30'da boş",
    "Can 1 iş · 14:30'da başka işte",
    "Ali 0 iş · 14:30'da boş · şimdiki usta",
  ]);
  expect(appointmentPickerSummary(job, at('09:00', 31), now)).toBe('Ece Öz · Kombi · Yarın 09:00 (1,5 sa)');
});
