import { expect, test } from 'vitest';
import { momentAt } from '#/kit/text/calendar';
import { weekContaining } from '#/kit/text/periods';
import { appointment } from '#/model/appointment';
import { technicianPayment } from '#/model/olderPayments';
import { now } from '#/model/samples.test.support';
import { user } from '#/model/user';
import type { Fields } from '#/model/writes';
import { buildEarningsStatementPdf } from '#/payroll/technician/buildEarningsStatementPdf';
import { buildEarningsStatementText } from '#/payroll/technician/earningsStatement';
import { earningTechnicians, technicianWeeks } from '#/payroll/technician/technicianWeeks';
import { readPages } from '#e2e/documents/readPages';

const business = user.read(
  'patron',
  {
    isletme: true,
    ekip: {
      usta: { ad: 'Hasan', departmanlar: ['usta'] },
      depo: { ad: 'Can', departmanlar: ['depo'] },
    },
  },
  now,
);
const job = (atananUid: string | null, fields: Fields = {}) =>
  appointment.read(
    'r',
    { atananUid, durum: 'tamam', zaman: { toDate: () => momentAt(2026, 12, 29, 14) }, ...fields },
    now,
  );

test('technicians of today and of former days earn by the job, nobody else', () => {
  const jobs = [
    job('usta'),
    job('patron'),
    job('depo'),
    job('bora', { atananAd: ' ' }),
    job('bora', { atananAd: 'Bora ' }),
    job(null),
  ];
  const bora = { uid: 'bora', name: 'Bora', hasLeft: true };
  expect(technicianWeeks(business, jobs).map((one) => [one.technician, one.jobs.length])).toEqual([
    [{ uid: 'usta', name: 'Hasan' }, 1],
    [bora, 2],
  ]);
  const payments = [technicianPayment.read('p', { ustaUid: 'ali' }, now)];
  expect(earningTechnicians(business, jobs, payments)).toEqual([
    { uid: 'usta', name: 'Hasan' },
    { uid: 'ali', name: 'Ayrılan usta', hasLeft: true },
    bora,
  ]);
});

const statement = {
  sender: 'Poyraz Klima',
  name: 'Hasan',
  week: weekContaining(now),
  jobs: [job('usta', { musteriAd: 'Ayla Kurt', hakedis: 750 }), job('usta', { musteriAd: 'Mert Er' })],
};
const summary = { jobs: 9000, entitlements: 0, paid: 8000, advances: 500, jobsWithoutEarning: 1 };

test('an amount on a survey, which no balance counts, is in no sum of the week; a settled 0 is told', () => {
  const jobs = [
    ...statement.jobs,
    job('usta', { musteriAd: 'Ece', tur: 'kesif', hakedis: 300 }),
    job('usta', { musteriAd: 'Ali', hakedisKalem: 'Hak ediş yok' }),
  ];
  const text = buildEarningsStatementText({ ...statement, jobs, summary }).replaceAll('\u00a0', ' ');
  expect(text).toContain('Ece: keşif');
  expect(text).toContain('Ali: 0 ₺');
  expect(text).toContain('Bu hafta 750 ₺');
});

test('he is sent his week, and what is open to this day', () => {
  const linesOf = (more: object) =>
    buildEarningsStatementText({ ...statement, summary: { ...summary, ...more } })
      .replaceAll('\u00a0', ' ')
      .split('\n');
  expect(linesOf({})).toEqual([
    'Poyraz Klima · hak ediş',
    'Hasan · 28 Aralık – 3 Ocak',
    '',
    '• 29 Aralık Ayla Kurt: 750 ₺',
    '• 29 Aralık Mert Er: tutar yazılmadı',
    '',
    'Bu hafta 750 ₺',
    'Bugüne kadar hak ediş 9.000 ₺ · ödenen 8.000 ₺ · avans 500 ₺',
    'Kalan alacağın 500 ₺',
  ]);
  expect(linesOf({ entitlements: 1000, advances: 2300 }).slice(-2)).toEqual([
    'Bugüne kadar hak edilen 10.000 ₺ (iş başı 9.000 ₺, maaş ve prim 1.000 ₺) · ödenen 8.000 ₺ · avans 2.300 ₺',
    'Fazla ödeme 300 ₺',
  ]);
});

test('on paper there is a column for jobs that were paid on their own, if there are any', async () => {
  const print = async (jobs: typeof statement.jobs, more: object = {}) => {
    const paper = { ...statement, jobs, summary: { ...summary, ...more } };
    const lines = (await readPages(await buildEarningsStatementPdf(paper))).flat();
    return lines.map((line) => line.replaceAll('\u00a0', ' '));
  };
  const lines = await print(statement.jobs);
  expect(lines).toEqual(
    expect.arrayContaining([
      'Hasan · 28 Aralık 2026 – 3 Ocak 2027',
      'Tarih | Müşteri | İş | Tutar',
      '29 Aralık | Mert Er | yazılmadı',
      'Kalan alacak | 500 ₺',
    ]),
  );
  expect(lines.join()).not.toContain('Maaş ve prim');

  const paid = job('usta', { hakedis: 300, hakedisOdeme: { toDate: () => now } });
  const others = await print([paid], { entitlements: 100, paid: 9000 });
  expect(others).toContain('Tarih | Müşteri | İş | Tutar | Ödeme');
  expect(others).toContain('Maaş ve prim | 100 ₺');
  expect(others).toContain('Fazla ödeme | 400 ₺');
});
