import { expect, test } from 'vitest';
import { buildMonthlyServiceReportPdf } from '#/contracts/monthlyReport/buildMonthlyServiceReportPdf';
import {
  monthlyReportFileName,
  monthlyReportMessage,
  reportMonths,
  serviceJobsInMonth,
} from '#/contracts/monthlyReport/monthlyReport';
import { formatMonthYear } from '#/kit/text/dates';
import { appointment } from '#/model/appointment';
import { customer } from '#/model/customer';
import { job } from '#/model/job';
import { type DoneWork, workHistory } from '#/model/jobOfVisit';
import { user } from '#/model/user';
import type { Fields } from '#/model/writes';
import { readPages } from '#e2e/documents/readPages';

const now = new Date('2026-01-10T09:00:00Z');
const march = new Date('2025-03-01T00:00:00+03:00');
const business = user.read('u', { firmaAdi: 'Poyraz Klima' }, now);
const buyer = customer.read('m', { ad: 'ece öz', adres: 'Moda 5' }, now);
const work = (id: string, date: string, fields: Fields = {}) =>
  job.read(id, { tarih: { toDate: () => new Date(date) }, islemler: ['Bakım'], ...fields }, now);

const jobs = [
  work('late', '2025-03-31T23:30:00+03:00', { iscilik: 1500, odenen: 500, formNo: 7, cihazId: 'k' }),
  work('early', '2025-03-01T00:10:00+03:00', { iscilik: 1000, odenen: 1200, cihazId: 'gone' }),
  work('cancelled', '2025-03-05T09:00:00Z', { iptal: true }),
  work('debt', '2025-03-05T09:00:00Z', { cari: true }),
  work('april', '2025-04-01T00:00:00+03:00'),
];

test('a year of months is offered, and each takes its own work in order', () => {
  const months = reportMonths(now).map(formatMonthYear);
  expect([months.length, months[0], months.at(-1)]).toEqual([12, 'Ocak 2026', 'Şubat 2025']);
  expect(serviceJobsInMonth(jobs, march).map(({ id }) => id)).toEqual(['early', 'late']);
  expect(monthlyReportFileName(march, buyer)).toBe('servis-raporu-ece-oz-2025-03.pdf');
  expect(monthlyReportMessage(march, buyer, business)).toBe(
    'Sayın Ece ÖZ,\nMart 2025 servis raporunuz ektedir.\n\nSaygılarımızla,\nPoyraz Klima',
  );
});

test('the customer reads what was done and what is open', async () => {
  const report = {
    month: march,
    customer: buyer,
    business,
    jobs: serviceJobsInMonth(jobs, march),
    deviceLabels: new Map([['k', 'Baymak Kombi']]),
  };
  const [page] = await readPages(await buildMonthlyServiceReportPdf(report));
  expect(page).toEqual(
    expect.arrayContaining([
      '01.03.2025 | - | Bakım | - | 1.000 TL | Ödendi',
      '31.03.2025 | 0007 | Bakım | Baymak Kombi | 1.500 TL | Kalan 1.000 TL',
      '2 iş · toplam 2.500 TL',
      'Alınan 1.700 TL',
      'Kalan 800 TL',
    ]),
  );

  // What a contract or a sale has paid for: the report knows no sum of it, and so none that is left to pay.
  const visit = appointment.read('v', { tur: 'is', aciklama: 'Montaj', formNo: 9 }, now);
  const linesOf = async (jobs: DoneWork[]) =>
    (await readPages(await buildMonthlyServiceReportPdf({ ...report, jobs })))[0]!;
  const agreed = await linesOf(workHistory([], [visit]));
  expect(agreed.slice(-2)).toEqual(['10.01.2026 | 0009 | Montaj | - | - | -', '1 iş']);
  const both = await linesOf(workHistory(serviceJobsInMonth(jobs, march), [visit]));
  expect(both.slice(-3)).toEqual(['Tutarı yazılı 2 iş · toplam 2.500 TL', 'Alınan 1.700 TL', 'Kalan 800 TL']);

  const many = Array.from({ length: 45 }, (_, index) => work(`${index}`, '2025-03-05T09:00:00Z'));
  const pages = await readPages(await buildMonthlyServiceReportPdf({ ...report, jobs: many }));
  expect(pages[1]?.[0]).toMatch(/^Poyraz Klima · .* · Mart 2025$/);
  expect(pages[1]?.at(-1)).toBe('Sayfa 2/2');
});
