import { BehaviorSubject } from 'rxjs';
import { expect, test } from 'vitest';
import { SharedLists } from '#/account/SharedLists';
import type { AttentionSession } from '#/app/attention/attentionView';
import { dashboardWork } from '#/app/dashboard/dashboardWork';
import { averageJobsCaption, dashboardFigures, revenueTargetCaption } from '#/app/dashboard/figures';
import { type DashboardPeriod, dateFrame } from '#/app/dashboard/period';
import { pipelineStages } from '#/app/dashboard/pipelineStages';
import { unreadParts } from '#/app/dashboard/unreadParts';
import { weekExceptionsText } from '#/app/dashboard/weekExceptionsText';
import { loadStateOf } from '#/kit/loadState';
import { formatDateDdMmYyyy } from '#/kit/text/dates';
import { appointment } from '#/model/appointment';
import { collection } from '#/model/collection';
import { job } from '#/model/job';
import { quote } from '#/model/quote';
import { readUserProfile } from '#/model/user';

const now = new Date('2026-12-30T12:00:00+03:00');
const at = (day: string) => ({ toDate: () => new Date(`${day}T10:00:00+03:00`) });

function lists() {
  return Object.assign(new SharedLists(), {
    currentUser: new BehaviorSubject(readUserProfile('patron', {})),
    business: new BehaviorSubject(readUserProfile('patron', { isletme: true })),
    repository: {} as AttentionSession['repository'],
    readErrorBanner: new BehaviorSubject<string | undefined>(undefined),
  });
}

test.each([
  ['2026-03-02', 'the month, as its first Monday is the 2nd', '01.03.2026'],
  ['2026-10-01', 'the Monday of the week before the month', '28.09.2026'],
])('on %s the figures reach back to %s', (day, _, earliest) => {
  expect(formatDateDdMmYyyy(dateFrame(new Date(`${day}T09:00:00+03:00`)).earliest)).toBe(earliest);
});

test('the figures follow the period, turnover and what is owed don’t', () => {
  const session = lists();
  const sale = (id: string, fields: object) =>
    quote.read(id, { durum: 'kabul', iscilik: 3000, ...fields }, now);
  session.openAppointments.next([
    appointment.read('a', { zaman: at('2026-12-30'), durum: 'tamam' }, now),
    appointment.read('b', { zaman: at('2026-12-30') }, now),
  ]);
  session.acceptedSales.next([sale('s', { randevuId: 'r', sonucTarihi: at('2026-12-05'), odenen: 3000 })]);
  session.receivableJobs.next([
    job.read('late', { musteriId: 'ece', iscilik: 500, odemeGunu: at('2026-12-29') }, now),
    job.read('of the sale', { musteriId: 'can', iscilik: 700, randevuId: 'r' }, now),
  ]);
  const money = {
    collections: loadStateOf(
      [
        collection.read('today', { tutar: 100, tarih: at('2026-12-30') }, now),
        collection.read('Monday', { tutar: 20, tarih: at('2026-12-28') }, now),
        collection.read('Sunday', { tutar: 3, tarih: at('2026-12-27') }, now),
      ],
      false,
    ),
    monthJobs: loadStateOf(
      [
        job.read('of the sale', { iscilik: 3000, randevuId: 'r' }, now),
        job.read('other', { iscilik: 1000 }, now),
      ],
      false,
    ),
    completedVisits: loadStateOf([appointment.read('a', { zaman: at('2026-12-29') }, now)], false),
  };
  const told = (period: DashboardPeriod) =>
    dashboardFigures(dashboardWork(session, now), money, {
      period,
      frame: dateFrame(now),
      target: 16_000,
    }).map((one) =>
      `${one.label} ${one.period}: ${one.value.value?.text}, ${one.value.value?.caption}`.replaceAll(
        '\u00a0',
        ' ',
      ),
    );
  const owed = 'Açık alacak Şu an: 500 ₺, 1 müşteri · 1 gecikmiş';
  const turnover = 'Ciro Aralık: 4.000 ₺, Aylık hedef 16.000 ₺ · %25';
  expect(told('bugun')).toEqual([
    'Tahsilat Bugün: 100 ₺, 1 ödeme alındı',
    owed,
    'Biten iş Bugün: 1 / 2, 0 sahada, 1 sırada',
    turnover,
  ]);
  expect(told('hafta')).toEqual([
    'Tahsilat Bu hafta: 120 ₺, 2 ödeme alındı',
    owed,
    'Biten iş Bu hafta: 1, Günde ortalama 0,3 iş',
    turnover,
  ]);
  expect(told('ay')[0]).toBe('Tahsilat Aralık: 123 ₺, 3 ödeme alındı');
});

test('what couldn’t be read is named, what is on its way isn’t', () => {
  const session = lists();
  const loading = { phase: 'yukleniyor' } as const;
  const money = {
    collections: loading,
    monthJobs: loading,
    monthCash: loading,
    completedVisits: loading,
    sentQuotes: loading,
  };
  expect(unreadParts(dashboardWork(session, now), money)).toBeUndefined();
  session.readErrorBanner.next('Bazı kayıtlar okunamadı.');
  const failed = { ...money, collections: { phase: 'hata' } as const };
  expect(unreadParts(dashboardWork(session, now), failed)).toBe('tahsilatlar ve alacaklar');
  session.receivableJobs.next([]);
  session.acceptedSales.next([]);
  expect(unreadParts(dashboardWork(session, now), money)).toBe('');
});

test('what waits for a day is counted once visits, sales and surveys are all here', () => {
  const session = lists();
  const waiting = () => pipelineStages(dashboardWork(session, now), { phase: 'yukleniyor' })[3]!.count;
  session.openAppointments.next([]);
  session.surveysAwaitingJob.next([]);
  expect(waiting()).toEqual({ phase: 'yukleniyor' });
  session.salesAwaitingAppointment.next([quote.read('s', { durum: 'kabul', iscilik: 3000 }, now)]);
  expect(waiting()).toEqual({ phase: 'veri', value: 1 });
});

test('averages and shares are short numbers', () => {
  expect(averageJobsCaption(3, 5)).toBe('Günde ortalama 0,6 iş');
  expect(averageJobsCaption(10, 5)).toBe('Günde ortalama 2 iş');
  expect(averageJobsCaption(0, 5)).toBe('Henüz biten iş yok');
  expect(revenueTargetCaption(15_000, 40_000)).toMatch(/· %38$/);
  expect(revenueTargetCaption(15_000, 0)).toBe('Aylık hedef konmadı');
});

test('the week’s exceptions are counted by kind', () => {
  const found = (fiyat: number, cikis: number) =>
    weekExceptionsText(
      loadStateOf(
        [
          { key: 'fiyat', items: Array(fiyat) },
          { key: 'iptal', items: [] },
          { key: 'cikis', items: Array(cikis) },
        ],
        false,
      ),
    );
  expect(found(2, 1)).toBe('2 fiyat değişikliği · 1 büyük ödeme');
  expect(found(0, 0)).toBe('Son 7 günde olağan dışı bir şey yok.');
});
