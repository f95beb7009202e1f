import { expect, test } from 'vitest';
import { countLineFields, newStockCountToMap } from '#/model/stockCountWrites';
import { serverTime } from '#/model/writes';

test('a count starts without a word about what should be there', () => {
  const line = { stokId: 'k', ad: 'Vana ', birim: 'adet' };
  const start = { category: '', lines: { s_k: line }, by: { uid: 'd1', name: 'Ece' } };
  const started = newStockCountToMap({ ...start, place: { holderId: 'arac_a', name: 'Ekip 1' } });
  expect(started).toEqual({
    konum: 'arac',
    tasiyici: 'arac_a',
    aracAd: 'Ekip 1',
    kapsam: 'hepsi',
    kategori: '',
    durum: 'sayiliyor',
    sayanUid: 'd1',
    sayanAd: 'Ece',
    baslangic: serverTime,
    satirlar: { s_k: { stokId: 'k', ad: 'Vana', birim: 'adet', sayilan: null } },
  });
  expect(newStockCountToMap({ ...start, place: { holderId: 'u1', name: 'Can' } })).toMatchObject({
    ustaUid: 'u1',
    ustaAd: 'Can',
  });
});

test('a counted line changes alone', () => {
  const now = new Date();
  expect(countLineFields('a.b', { sayilan: 0 }, now)).toEqual({
    satirlar: { 'a.b': { sayilan: 0, sayimAni: serverTime, telefonAni: now } },
    guncelleme: serverTime,
  });
  expect(countLineFields('a', { sayilan: null }).satirlar).toEqual({
    a: { sayilan: null, sayimAni: null, telefonAni: null },
  });
  expect(countLineFields('a', { not: ' kırık ' }).satirlar).toEqual({ a: { not: 'kırık' } });
});
