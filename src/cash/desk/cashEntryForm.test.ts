import { expect, test } from 'vitest';
import { cashEntrySavedMessage, proposedEntryDay, typedCashMovement } from '#/cash/desk/cashEntryForm';
import { momentAt } from '#/kit/text/calendar';

const now = momentAt(2026, 5, 10, 9, 30);
const today = momentAt(2026, 5, 10);

test.each([
  ['this month', momentAt(2026, 5), today],
  ['a past month', momentAt(2026, 3), momentAt(2026, 3, 31)],
  ['a month longer ago than entries reach', momentAt(2025, 4), today],
  ['the month in which they begin', momentAt(2025, 5), momentAt(2025, 5, 31)],
])('for %s the day that most likely is missing is proposed', (_, shown, day) => {
  expect(proposedEntryDay(shown, now)).toEqual(day);
});

test('money of today is booked now, that of another day at its noon: the desk has it from now on', () => {
  const entry = { gider: true, tutar: 1250, kategori: 'Yakıt', aciklama: ' Mazot ' };
  const march = { ...entry, day: momentAt(2026, 3, 31) };
  expect(typedCashMovement({ ...entry, day: today }, now)).toEqual({
    ...entry,
    aciklama: 'Mazot',
    tarih: now,
  });
  expect(typedCashMovement(march, now)).toMatchObject({
    tarih: momentAt(2026, 3, 31, 12),
    odendi: now,
  });
  expect(cashEntrySavedMessage(march, now)).toBe('Gider kaydedildi: 1.250\u00a0₺ (31 Mart 2026).');
  expect(cashEntrySavedMessage({ ...entry, gider: false, day: today }, now)).toBe(
    'Gelir kaydedildi: 1.250\u00a0₺.',
  );
});
