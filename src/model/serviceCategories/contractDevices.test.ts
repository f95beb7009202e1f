import { expect, test } from 'vitest';
import { device } from '#/model/device';
import { now } from '#/model/samples.test.support';
import { devicesMaintained } from '#/model/serviceCategories/contractDevices';

const trades = { chosen: ['klima', 'kombi', 'yangin'], professions: [] };
const one = (id: string, meslekId: string) => device.read(id, { meslekId, tur: id }, now);
const hotel = [
  one('lobi', 'klima'),
  one('salon', 'klima'),
  one('kombi', 'kombi'),
  one('tup', 'yangin'),
  one('termostat', ''),
];

test.each([
  ['3 aylık klima bakımı', hotel, 'lobi salon'],
  ['KLİMA VE KOMBİ BAKIMI', hotel, 'lobi salon kombi'],
  ['Petek Otel klima bakımı', hotel, 'lobi salon'],
  // Who looks whether they hang there doesn't refill them.
  ['Yangın tüpü kontrolü', hotel, ''],
  ['Yıllık bakım', hotel, ''],
  ['Yıllık bakım', [one('kombi', 'kombi')], 'kombi'],
  ['Klima bakımı', [one('kombi', 'kombi')], ''],
])('a new contract "%s" ticks what it is for', (ad, devices, meant) => {
  expect(devicesMaintained({ ad, musteriAd: 'PETEK OTEL' }, devices, trades).join(' ')).toBe(meant);
});
