import { expect, test } from 'vitest';
import { device } from '#/model/device';
import { now } from '#/model/samples.test.support';
import { onlyDeviceMaintained } from '#/model/serviceCategories/onlyDeviceMaintained';

const trades = { chosen: ['klima', 'kombi'], professions: [] };
const boiler = device.read('kombi', { meslekId: 'kombi', meslekAdi: 'Kombi' }, now);
const cooler = device.read('klima', { meslekId: 'klima', meslekAdi: 'Klima' }, now);

test.each([
  ['Yıllık bakım', 'kombi'],
  ['YILLIK BAKIM', 'kombi'],
  ['Kombi yıllık bakımı', 'kombi'],
  ['Petek temizliği, kombi bakımı', 'kombi'],
  // Of another device, which has no card here: the boiler would count as maintained for a year.
  ['Klima bakımı', null],
  ['Bakım', null],
  ['Arıza', null],
  ['Yıllık bakım, yeni kombi montajı', null],
  ['Kombi değişimi, kombi bakımı', null],
  ['Yıllık bakım, Parça değişimi', 'kombi'],
  ['Filtre değişimi', null],
])('"%s" for who has a boiler', (work, id) => {
  expect(onlyDeviceMaintained(work, [boiler], trades)).toBe(id);
});

test.each([
  ['su-aritma', 'Filtre değişimi', true],
  ['su-aritma', 'Musluk damlatıyor\nTezgâh altı filtre değişimi', true],
  ['su-aritma', 'Su arıtma değişimi, filtre değişimi', false],
  ['su-aritma', 'Klima filtre değişimi', false],
  ['ofis-makineleri', 'Bakım, Toner değişimi', true],
  // "Bakım" is its own word, and everybody else's.
  ['ofis-makineleri', 'Klima bakımı', false],
])('a device of the trade %s, "%s": %s', (meslekId, work, isMeant) => {
  const only = device.read('tek', { meslekId }, now);
  expect(onlyDeviceMaintained(work, [only], trades)).toBe(isMeant ? 'tek' : null);
});

test('only who has a single device means that', () => {
  const meant = [[cooler], [boiler, cooler], []].map((devices) =>
    onlyDeviceMaintained('Yıllık bakım, klima bakımı', devices, trades),
  );
  expect(meant).toEqual(['klima', null, null]);
});
