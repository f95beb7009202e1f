import { expect, test } from 'vitest';
import { materialRequest } from '#/model/materialRequest';
import {
  correctionAcceptedFields,
  deliveryCorrectionFields,
  goodsReceiptFields,
  handOverFields,
  preparedFields,
  returnReceiptFields,
} from '#/model/materialRequestSteps';
import { now } from '#/model/samples.test.support';
import type { Fields } from '#/model/writes';

const depot = { uid: 'd1', name: 'Ece' };
const delivered = { durum: 'teslim', teslimTarih: now, teslimEden: 'd1', teslimEdenAd: 'Ece' };
const request = (fields: Fields) => materialRequest.read('t1', fields, now);
const vana = { ad: 'Vana', miktar: 2, birim: 'adet', stokId: 'k1' };
const boru = { ad: 'Boru', miktar: 3, birim: 'metre' };

test('preparing ticks every line of a list, and leaves other requests as they are', () => {
  expect(preparedFields(request({ tur: 'liste', kalemler: [vana] }), now)).toEqual({
    durum: 'hazir',
    hazirTarih: now,
    kalemler: [{ ...vana, hazir: true }],
  });
  expect(preparedFields(request({ kalemler: [vana] }), now)).toEqual({ durum: 'hazir', hazirTarih: now });
});

test('a technician is asked whether the delivery is right; a return has nobody to ask', () => {
  expect(handOverFields(depot, now)).toEqual({ ...delivered, ustaOnay: 'bekliyor', depoNotu: '' });
  expect(returnReceiptFields({ backToStock: false }, depot, now)).toEqual({
    ...delivered,
    stokaGeri: false,
  });
  const [line] = request({ kalemler: [vana] }).kalemler;
  const corrected = { lines: [line!], note: 'Düzeltildi: Boru gelmedi' };
  expect(returnReceiptFields({ backToStock: true, corrected }, depot, now)).toEqual({
    ...delivered,
    stokaGeri: true,
    kalemler: [vana],
    adet: 1,
    duzeltildi: true,
    depoNotu: 'Düzeltildi: Boru gelmedi',
  });
  expect(goodsReceiptFields([line!], ' ', depot, now)).toEqual({ ...delivered, alinan: [vana] });
});

test('an accepted correction becomes the delivery', () => {
  const settled = { ustaOnay: 'onaylandi', depoNotu: '' };
  const delivery = request({ tur: 'liste', kalemler: [vana, { ...boru, stokId: 'k2' }] });
  const received = request({ kalemler: [{ ...vana, miktar: 0, hazir: true }, boru] }).kalemler;
  const correction = deliveryCorrectionFields(received, ' az geldi ', now);
  expect(correction).toMatchObject({
    duzeltme: [{ ...vana, miktar: 0 }, boru],
    duzeltmeNotu: 'az geldi',
  });

  // The card that the depot found for a line stays with it, by its place in the list.
  const list = materialRequest.read('t1', { ...materialRequest.whole(delivery), ...correction }, now);
  expect(correctionAcceptedFields(list)).toEqual({
    kalemler: [
      { ...vana, miktar: 0, hazir: true },
      { ...boru, stokId: 'k2', hazir: true },
    ],
    ...settled,
  });

  const rows: [Fields, Fields][] = [
    [{ duzeltme: [{ ad: 'Vana', miktar: 2.5 }] }, { adet: 3 }],
    [
      { duzeltme: [{ ad: 'Vana', miktar: 0 }], kalemler: [boru] },
      { adet: 0, kalemler: [{ ...boru, miktar: 0 }] },
    ],
    [{ kalemler: [boru] }, {}],
  ];
  for (const [fields, changed] of rows) {
    expect(correctionAcceptedFields(request(fields))).toEqual({ ...changed, ...settled });
  }
});
