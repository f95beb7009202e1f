/*
 * Checks when withOnlyDevice fills in a customer's device by itself. The table varies the words of
 * the work for one boiler; the test after it varies the devices and the state of the form.
 */
import { expect, test } from 'vitest';
import type { AppointmentForm } from '#/jobs/editor/appointmentForm';
import { withOnlyDevice } from '#/jobs/editor/withOnlyDevice';
import { device } from '#/model/device';
import { now } from '#/model/samples.test.support';

const trades = { chosen: ['klima', 'kombi'], professions: [] };
const boiler = device.read('kombi', { meslekId: 'kombi', meslekAdi: 'Kombi' }, now);
const cooler = device.read('klima', { meslekId: 'klima', meslekAdi: 'Klima' }, now);
const form = { tur: 'is', cihazId: null, deviceWasCleared: false } as AppointmentForm;

// One fitting part of a comma list is enough, but a word for installation anywhere in the text
// rules the device out, even beside maintenance of the same trade.
test.each([
  ['Yıllık bakım', 'kombi'],
  ['YILLIK BAKIM', 'kombi'],
  ['Petek temizliği, kombi bakımı', 'kombi'],
  // Of another device, which has no card here: the boiler would count as maintained for a year.
  ['Klima bakımı', null],
  ['Bakım', null],
  ['Arıza', null],
  ['Yıllık bakım, yeni kombi montajı', null],
  ['Kombi değişimi, kombi bakımı', null],
])('"%s" for who has a boiler', (aciklama, cihazId) => {
  expect(withOnlyDevice({ ...form, aciklama }, [boiler], trades).cihazId).toBe(cihazId);
});

test('only the single device is meant, for work, and as long as nobody has taken it off', () => {
  // The default words would pick the boiler, so each null below comes from the one thing that was
  // changed.
  const chosen = (changes: Partial<AppointmentForm>, devices = [boiler]) =>
    withOnlyDevice({ ...form, aciklama: 'Yıllık bakım', ...changes }, devices, trades).cihazId;
  // The bare word fits the cooler's trade, though it doesn't fit the boiler's in the table above.
  expect(chosen({ aciklama: 'Bakım' }, [cooler])).toBe('klima');
  expect(chosen({}, [boiler, cooler])).toBeNull();
  expect(chosen({}, [])).toBeNull();
  expect(chosen({ tur: 'gorusme' })).toBeNull();
  expect(chosen({ deviceWasCleared: true })).toBeNull();
});
