import { expect, test } from 'vitest';
import {
  type MaterialRequestRecord,
  materialRequest,
  materialRequestLines,
  materialRequestSummary,
  materialRequestToMap,
} from '#/model/materialRequest';
import {
  custodyLessPendingReturns,
  deliveredMaterialRequests,
  isShownToDepot,
  materialRequestConcerns,
} from '#/model/materialRequestState';
import { now } from '#/model/samples.test.support';
import { stockCustodyFromMap } from '#/model/stockCustody';
import { vehicleDepotId, vehicleOfMember } from '#/model/teamVehicle';
import type { Fields } from '#/model/writes';

const request = (document: Fields, id = 'r1') => materialRequest.read(id, document, now);
const boru = { ad: 'Boru', miktar: 2.5, birim: 'metre' };

test('every kind stores its own keys', () => {
  const common = ['ad', 'adet', 'neden', 'randevuId', 'musteriAd', 'ustaUid', 'ustaAd', 'durum', 'tarih'];
  const rows: [Fields, string[]][] = [
    [{ tur: 'baska' }, []],
    [{ kalemler: [boru] }, ['kalemler']],
    [{ tur: 'liste' }, ['tur', 'kalemler', 'zaman', 'gonderenAd']],
    [
      { tur: 'liste', randevuIptal: true, isAdi: 'x', tasiyici: 'arac_1' },
      ['tasiyici', 'tur', 'kalemler', 'zaman', 'gonderenAd', 'randevuIptal', 'isAdi'],
    ],
    [{ tur: 'iade' }, ['tur', 'kalemler', 'stokaGeri']],
    [{ tur: 'kullanim' }, ['tur', 'kalemler']],
    [{ tur: 'satis' }, ['tur', 'kalemler', 'teklifId', 'gonderenAd']],
  ];
  for (const [document, keys] of rows) {
    expect(Object.keys(materialRequestToMap(request(document)))).toEqual([...common, ...keys]);
  }
});

test('an extra request is one line, stored or not', () => {
  const plain = request({ ad: 'Vana', adet: 2.7, durum: 'onaylandi' });
  expect(plain).toMatchObject({ adet: 2, durum: 'bekliyor', tur: 'ek', stokaGeri: true, kullanilan: null });
  expect(materialRequestLines(plain)).toMatchObject([{ ad: 'Vana', miktar: 2, stokId: null }]);
  expect(materialRequestSummary(plain)).toBe('Vana × 2');
  expect(materialRequestSummary(request({ ad: 'x', kalemler: [boru] }))).toBe('Boru × 2,5 metre');
});

test("the depot sees a cancelled job's list only while something lies ready", () => {
  const list = { tur: 'liste', randevuIptal: true };
  expect(isShownToDepot(request({ ...list, kalemler: [boru] }))).toBe(false);
  expect(isShownToDepot(request({ ...list, kalemler: [{ ...boru, hazir: true }] }))).toBe(true);
  expect(isShownToDepot(request({ tur: 'liste' }))).toBe(true);
});

test('a finished job is offered what was delivered, counted and not yet used', () => {
  const delivered = { durum: 'teslim', ustaOnay: 'onaylandi' };
  const requests = [
    request(delivered, 'confirmed'),
    request({ durum: 'teslim' }, 'not asked'),
    request({ ...delivered, ustaOnay: 'duzeltme' }, 'disputed'),
    request({ ...delivered, ustaOnay: 'bekliyor' }, 'unanswered'),
    request({ ...delivered, kullanilan: [] }, 'nothing used'),
    request({ ...delivered, tur: 'iade' }, 'return'),
  ];
  expect(deliveredMaterialRequests(requests).map((one) => one.id)).toEqual([
    'confirmed',
    'not asked',
    'disputed',
  ]);
});

test('a request belongs to the vehicle that carries it, or that its technician works from', () => {
  const concerns = (document: Fields) => materialRequestConcerns(request(document), 'arac_1', ['u1', 'u2']);
  const rows: [Fields, boolean][] = [
    [{ tasiyici: 'arac_1', ustaUid: 'u9' }, true],
    [{ tasiyici: 'arac_2', ustaUid: 'u1' }, false],
    [{ ustaUid: 'u1' }, true],
    [{ ustaUid: 'u1', zimmeteYazildi: true }, false],
    [{ tur: 'iade', ustaUid: 'u1' }, false],
  ];
  for (const [document, expected] of rows)
    expect(concerns(document), JSON.stringify(document)).toBe(expected);
  const transfer = request({ tur: 'aktarma', tasiyici: 'arac_1', ustaUid: 'u1' });
  expect(materialRequestConcerns(transfer, 'u1', [])).toBe(true);

  const vehicles = ['b', 'a'].map((id) => ({ id, ad: id, plaka: '', uyeler: ['u1'] }));
  expect(vehicleDepotId(vehicleOfMember(vehicles, 'u1')!.id)).toBe('arac_a');
});

test('returns under way are no longer there to be used', () => {
  const custody = stockCustodyFromMap(
    'u1',
    {
      kalemler: {
        s_k: { ad: 'Vana', miktar: 3, stokId: 'k' },
        a_1: { ad: 'Boru', miktar: 3, birim: 'metre' },
        a_2: { ad: 'Bant', miktar: -1 },
        a_3: { ad: 'Toz', miktar: 0.0001 },
        x: 'y',
      },
    },
    now,
  );
  expect(Object.keys(custody.kalemler)).toEqual(['s_k', 'a_1', 'a_2']);
  expect(custody.lines.map((line) => line.ad)).toEqual(['Boru', 'Vana']);

  const returned = (...kalemler: Fields[]) =>
    request({ tur: 'iade', ustaUid: 'u1', kalemler }) as MaterialRequestRecord;
  const left = (...requests: MaterialRequestRecord[]) =>
    custodyLessPendingReturns(custody, requests).lines.map((line) => [line.ad, line.miktar]);
  const one = returned({ ad: 'Vana', miktar: 2.9996, stokId: 'k' }, boru);
  expect(left(one, one)).toEqual([['Boru', 0.5]]);
  expect(left(returned({ ad: 'Vana', miktar: 3 }))).toEqual([
    ['Boru', 3],
    ['Vana', 3],
  ]);
  expect(left({ ...one, durum: 'reddedildi' })).toHaveLength(2);
});
