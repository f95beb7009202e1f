import { expect, test } from 'vitest';
import { closedJobLines } from '#/field/closing/closedJobTexts';
import { deviceToAdd } from '#/field/closing/deviceToAdd';
import { nextMaintenanceAfter } from '#/field/closing/nextMaintenanceAfter';
import { device } from '#/model/device';
import { job } from '#/model/job';
import { profession } from '#/model/profession';
import type { Fields } from '#/model/writes';

const now = new Date('2026-12-30T09:00:00Z');
const stored = (date: string) => ({ toDate: () => new Date(`${date}T09:00:00Z`) });
const aJob = (fields: Fields) =>
  job.read('i', { iscilik: 1200, tarih: stored('2026-12-30'), ...fields }, now);
const said = (fields: Fields, wasSent = false) =>
  closedJobLines(aJob(fields), wasSent).map(({ title, subtitle, badge }) =>
    [title, subtitle, badge].filter(Boolean).join(' | ').replaceAll('\u00a0', ' '),
  );

test.each<[Fields, string[]]>([
  [{ odenen: 1200 }, ['1.200 ₺ alındı | Borç kalmadı']],
  [{}, ['Ödeme alınmadı | 1.200 ₺ borç kaldı; sonra "Ödeme al"']],
  [{ iscilik: 0 }, ['Ücret yazılmadı | İş ücretsiz kapandı.']],
  [
    { odenen: 1200, formNo: 7, imza: 'png' },
    ['1.200 ₺ alındı | Borç kalmadı', 'Form No 7 imzalı | Müşteriye gönderilmedi | Gönderilmedi'],
  ],
])('closed with %o', (fields, lines) => {
  expect(said(fields)).toEqual(lines);
});

test('a form that was sent needs no mark', () => {
  expect(said({ formNo: 7 }, true)[1]).toBe('Form No 7 | Müşteriye gönderildi');
});

test.each([
  [3, '2026', "3 ay garanti | 30 Mart 2027'ye kadar"],
  [12, '2026', "1 yıl garanti | 30 Aralık 2027'ye kadar"],
  [18, '2028', "18 ay garanti | 30 Haziran 2030'a kadar"],
  [24, '2098', "2 yıl garanti | 30 Aralık 2100'e kadar"],
  [12, '2025', "1 yıl garanti | 30 Aralık 2026'ya kadar"],
  [12, '2028', "1 yıl garanti | 30 Aralık 2029'a kadar"],
  [12, '2049', "1 yıl garanti | 30 Aralık 2050'ye kadar"],
])('%i months from the end of %s', (garantiAy, year, line) => {
  expect(said({ garantiAy, tarih: stored(`${year}-12-30`) })[1]).toBe(line);
});

test('the next maintenance counts from this one, or from the last', () => {
  const boiler = device.read('c', { bakimAy: 12, sonBakim: stored('2026-03-01') }, now);
  const next = (islemler: string[], one = boiler) =>
    nextMaintenanceAfter(aJob({ cihazId: 'c', islemler }), one, ['gaz dolumu'])
      ?.toISOString()
      .slice(0, 10);
  expect(next(['Kombi bakımı'])).toBe('2027-12-30');
  expect(next(['Gaz dolumu'])).toBe('2027-12-30');
  expect(next(['Arıza'])).toBe('2027-03-01');
  expect(next(['Bakım'], { ...boiler, bakimAy: 0 })).toBeUndefined();
});

const professions = [
  profession.read('klima', { ad: 'Klima', bakimAy: 6, islemler: ['Bakım', 'Montaj', 'Gaz dolumu'] }, now),
  profession.read('kombi', { ad: 'Kombi', bakimAy: 12, islemler: ['Yıllık bakım', 'Montaj'] }, now),
  profession.read('sihhi-tesisat', { ad: 'Su tesisatı', islemler: ['Batarya değişimi', 'Montaj'] }, now),
];

test.each<[trades: string, work: string, ReturnType<typeof deviceToAdd>]>([
  ['kombi', 'Montaj', { meslekId: 'kombi' }],
  ['klima kombi', 'Kombi montajı', { meslekId: 'kombi' }],
  ['klima kombi', 'Yıllık bakım', { meslekId: 'kombi' }],
  ['klima kombi', 'Montaj', {}],
  ['kombi', 'Arıza', null],
  ['sihhi-tesisat', 'Batarya montajı', null],
  ['kombi sihhi-tesisat', 'Su tesisatı montajı', null],
  ['', 'Montaj', null],
])('%s, %s: the device that nobody would be reminded of', (chosen, work, expected) => {
  const trades = { chosen: chosen.split(' '), professions };
  expect(deviceToAdd(aJob({ islemler: [work] }), trades)).toEqual(expected);
  expect(deviceToAdd(aJob({ islemler: [work], cihazId: 'c' }), trades)).toBeNull();
});
