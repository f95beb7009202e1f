import { expect, test } from 'vitest';
import { now } from '#/model/samples.test.support';
import {
  intakeNumberOrWaiting,
  intakeReturnFields,
  workshopIntake,
  workshopReceiptNumber,
} from '#/model/workshopIntake';
import { serverTime } from '#/model/writes';

test('every paper has a number to quote', () => {
  const rows: [string, number, string][] = [
    ['x', 7, 'AT-0007'],
    ['x', 12345, 'AT-12345'],
    ['k3v9x2mqp0a7bcd', 0, 'AT-K3V9X2'],
    ['ab1', 0, 'AT-AB1'],
  ];
  for (const [id, no, text] of rows) expect(workshopReceiptNumber({ id, no })).toBe(text);
  expect(intakeNumberOrWaiting({ id: 'x', no: 0 }, true)).toBe('Numara bekliyor');
});

test('a device taken in is stored without the keys of its return', () => {
  const intake = workshopIntake.read('a', { durum: 'Hazir', cihazId: '', tur: ' Kombi ' }, now);
  expect(intake).toMatchObject({ durum: 'atolyede', cihazId: null, tarih: now });
  const stored = workshopIntake.whole(intake);
  expect(stored).toMatchObject({ tur: 'Kombi', cihazId: null, iadeTarihi: null });
  expect(stored).not.toHaveProperty('iadeImza');
  expect(intakeReturnFields({ iadeImza: '', iadeAlan: ' Ada ', iadeEden: '' })).toEqual({
    iadeAlan: 'Ada',
    durum: 'iade',
    iadeTarihi: serverTime,
  });
});
