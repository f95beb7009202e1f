import { expect, test } from 'vitest';
import { momentAt } from '#/kit/text/calendar';
import { formatDate } from '#/kit/text/dates';
import { appointment } from '#/model/appointment';
import { device } from '#/model/device';
import { job } from '#/model/job';
import { lead } from '#/model/lead';
import { quote } from '#/model/quote';
import { recurringExpense } from '#/model/recurringExpense';
import { stored } from '#/model/samples.test.support';
import type { Fields } from '#/model/writes';
import { type DailyWork, dailyReminders } from '#/notify/reminders/dailyReminders';
import { meetingReminders } from '#/notify/reminders/meetingReminders';
import { quoteReminders } from '#/notify/reminders/quoteReminders';
import type { PlannedNotification } from '#/platform/notifications';

const now = momentAt(2026, 12, 30, 8, 50);
const at = (day: number, hour = 9, minute = 0) => momentAt(2026, 12, day, hour, minute);
const read = <T>(kind: { read(id: string, stored: Fields, now: Date): T }, id: string, fields: Fields) => {
  const entries = Object.entries(fields).map(([key, value]) => [
    key,
    value instanceof Date ? stored(value) : value,
  ]);
  return kind.read(id, Object.fromEntries(entries), now);
};

const visit = (id: string, zaman: Date, more = {}) =>
  read(appointment, id, { musteriAd: id, zaman, durum: 'bekliyor', ...more });
const none: DailyWork = { appointments: [], isTeam: false, customerName: (id) => id };
const shown = (planned: PlannedNotification[]) =>
  planned.map(({ id, at: moment, title, body }) =>
    `${id} ${formatDate(moment, 'dd HH:mm')} ${title} | ${body}`.replaceAll('\u00a0', ' '),
  );

test('the evening before, the title counts all open jobs and the body names the first three', () => {
  const appointments = [
    visit('Ece', at(31, 14)),
    visit('Ali', at(31, 9, 30), { aciklama: ' Klima montajı ' }),
    visit('Can', at(31, 11)),
    visit('Efe', at(31, 16)),
    visit('Biten', at(31, 10), { durum: 'tamam' }),
  ];
  const body = '09:30 Ali, Klima montajı · 11:00 Can · 14:00 Ece';
  expect(shown(dailyReminders({ ...none, appointments }, now))).toEqual([
    `100 30 18:00 Yarın 4 işin var | ${body}`.replaceAll('\u00a0', ' '),
  ]);
  const titleFor = (reader: Partial<DailyWork>) =>
    dailyReminders({ ...none, appointments, ...reader }, now)[0]?.title;
  expect(titleFor({ isTeam: true })).toBe('Yarın ekipte 4 iş var');
  expect(titleFor({ areMeetings: true })).toBe('Yarın 4 görüşmen var');
  expect(dailyReminders({ ...none, appointments }, at(30, 18, 30))).toEqual([]);
});

test('devices are told of at nine, and after nine on the next morning', () => {
  const devices = [
    read(device, 'kombi', { musteriId: 'Ece', bakimAy: 12, sonBakim: momentAt(2025, 12, 20) }),
  ];
  const times = [now, at(30, 9, 10)].map((moment) => shown(dailyReminders({ ...none, devices }, moment))[0]);
  expect(times).toEqual([
    '200 30 09:00 1 cihazın bakımı geldi | Müşterilere hatırlatma göndermek için dokun.',
    '200 31 09:00 1 cihazın bakımı geldi | Müşterilere hatırlatma göndermek için dokun.',
  ]);
});

test('warranties: exactly fifteen days before the end, and on the last day', () => {
  const warrantyOf = (id: string, daysLeft: number) =>
    read(job, id, {
      musteriId: id,
      tarih: momentAt(2025, 12, 30 + daysLeft),
      garantiAy: 12,
      islemler: ['Montaj'],
    });
  const warrantyJobs = [warrantyOf('Ece', 15), warrantyOf('Ali', 0), warrantyOf('Can', 16)];
  expect(shown(dailyReminders({ ...none, warrantyJobs }, now))).toEqual([
    '800 30 09:30 2 işin garantisi bitiyor | Ece (15 gün kaldı) · Ali (bugün bitiyor)',
    '801 31 09:30 Garantisi 15 gün kaldı: Can | Montaj. Müşteriye bakım önermek için dokun.',
  ]);
});

test('money to collect tomorrow and to pay today', () => {
  const receivableJobs = [1, 2].map((n) =>
    read(job, `i${n}`, { musteriId: 'Ece', tarih: at(1), iscilik: n * 1_000, odemeGunu: at(31) }),
  );
  const expenses = [
    read(recurringExpense, 'kira', { ad: 'Kira', tutar: 15_000, gun: 31, aktif: true, olusturma: at(1) }),
  ];
  expect(shown(dailyReminders({ ...none, receivableJobs, expenses }, now))).toEqual([
    '400 30 18:00 Yarın 2 ödeme alacaksın: 3.000 ₺ | Ece 1.000 ₺ · Ece 2.000 ₺',
    '701 31 09:15 Bugün ödenecek: Kira 15.000 ₺ | Ödeyince "Ödendi" de, kasaya yazılsın.',
  ]);
});

test('quotes are followed up on the day at ten, twenty days at most', () => {
  const due = (id: string, kararTarihi: Date, more = {}) =>
    read(quote, id, { musteriAd: id, no: 7, durum: 'gonderildi', kararTarihi, ...more });
  const quotes = [
    due('Ece', at(30)),
    due('Ali', at(30, 16)),
    due('Satılan', at(30), { durum: 'kabul' }),
    due('Onaysız', at(30), { durum: 'taslak', onay: 'bekliyor' }),
    due('Onaylayan', at(30), { musteriOnay: { tarih: stored(at(29)), ad: 'Onaylayan' } }),
    ...Array.from({ length: 25 }, (_, day) => due('Can', momentAt(2027, 1, 1 + day))),
  ];
  const planned = shown(quoteReminders(quotes, now));
  expect(planned).toHaveLength(20);
  expect(planned.slice(0, 2)).toEqual([
    '600 30 10:00 2 teklifin dönüş günü bugün | Ece · T-0007 · Ali · T-0007',
    '601 01 10:00 Teklif dönüşü: Can | Can · T-0007',
  ]);
  expect(shown(quoteReminders(quotes, at(30, 10, 5)))[0]).toContain('600 01 10:00');
});

test('somebody who is to be shown the application: half an hour before, unless he has refused', () => {
  const meeting = (id: string, randevu: Date, more = {}) =>
    read(lead, id, { ad: id, soyad: 'öz', meslek: 'Klima', randevu, ...more });
  const leads = [
    meeting('sonra', at(31, 14, 30), { ad: '', soyad: '', tel: '5321234567', istek: 'Yıllık paket' }),
    meeting('yirmiDakika', at(30, 9, 20)),
    meeting('ali', at(30, 9, 21)),
    meeting('veli', at(30, 12), { durum: 'olumsuz' }),
    read(lead, 'randevusuz', {}),
  ];
  expect(shown(meetingReminders(leads, now))).toEqual([
    '1000 30 08:51 Görüşme 09:21: Ali ÖZ | Klima',
    '1001 31 14:00 Görüşme 14:30: İsimsiz | Klima · 0532 123 45 67 · Yıllık paket',
  ]);
});
