import { expect, test } from 'vitest';
import {
  intakeNumberOrWaiting,
  returnSignatureToMap,
  workshopIntake,
  workshopReceiptNumber,
} from '#/model/workshopIntake';

test('every device taken in has a number to quote', () => {
  const numbers = [
    { id: 'x', no: 7 },
    { id: 'x', no: 12345 },
    { id: 'k3v9x2mqp0a7bcd', no: 0 },
    { id: 'ab1', no: 0 },
  ].map(workshopReceiptNumber);
  expect(numbers).toEqual(['AT-0007', 'AT-12345', 'AT-K3V9X2', 'AT-AB1']);
  expect(intakeNumberOrWaiting({ id: 'x', no: 0 }, true)).toBe('Numara bekliyor');
});

test('a device goes back with a signature, or with names alone', () => {
  const intake = workshopIntake.read('a', { durum: 'Hazir', cihazId: '', iadeAlan: ' Ada ' }, new Date());
  expect(intake).toMatchObject({ durum: 'atolyede', cihazId: null });
  expect(returnSignatureToMap(intake)).toEqual({ iadeAlan: 'Ada' });
});
