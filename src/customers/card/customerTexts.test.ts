import { expect, test } from 'vitest';
import { customerJobRowTexts } from '#/customers/card/customerJobRow';
import { customerSinceText } from '#/customers/card/customerSinceText';
import { momentAt } from '#/kit/text/calendar';
import { appointment } from '#/model/appointment';
import { job } from '#/model/job';
import type { DoneWork } from '#/model/jobOfVisit';
import { now } from '#/model/samples.test.support';
import type { Fields } from '#/model/writes';

test('a month has passed when its day comes', () => {
  const since = (...today: [number, number, number]) =>
    customerSinceText(momentAt(2025, 3, 15), momentAt(...today));
  expect(since(2025, 4, 14)).toBe('yeni müşteri');
  expect(since(2025, 4, 15)).toBe('müşteri 1 aydır');
  expect(since(2026, 3, 14)).toBe('müşteri 11 aydır');
  expect(since(2027, 3, 14)).toBe('müşteri 1 yıldır');
});

test('a job says what was done, until when it is guaranteed and whether it is paid', () => {
  const row = (fields: Fields, more: Partial<DoneWork> = {}) => {
    const read = { ...job.read('j', { islemler: ['Bakım'], ...fields }, now), tarih: momentAt(2026, 12, 1) };
    const { facts, amount, notes } = customerJobRowTexts({ ...read, ...more }, now);
    return [facts, amount.replace('\u00a0', ' '), ...notes.map(({ text, tone }) => `${text} ${tone}`)];
  };
  const date = '1 Aralık 2026';
  expect(row({ iscilik: 500, garantiAy: 6, formNo: 12, yapan: 'Hasan' })).toEqual([
    `${date} · Form 12 · Hasan · garanti 1 Haziran 2027 tarihine kadar`,
    '500 ₺',
    'Ödenmedi uyari',
  ]);
  expect(row({ iscilik: 500, odenen: 500 })).toEqual([date, '500 ₺', 'Ödendi tamam']);
  expect(row({})).toEqual([date, '']);
  expect(row({ iptal: true, garantiAy: 6 })).toEqual([`${date} · iptal edildi`, '', 'İptal sonuk']);
  const visit = appointment.read('r', { tutar: 'bekliyor' }, now);
  expect(row({}, { visit })).toEqual([date, '', 'Tutar yazılmadı uyari']);
  expect(row({ iscilik: 500 }, { isSentBack: true })).toEqual([
    date,
    '500 ₺',
    'Eksik var uyari',
    'Ödenmedi uyari',
  ]);
});
