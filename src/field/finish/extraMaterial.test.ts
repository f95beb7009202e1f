/*
 * Checks how stock choices are gathered, described and matched, and what a wish turns into on its
 * way to the depot. The requests are compared in their stored form, after materialRequestToMap.
 */
import { expect, test } from 'vitest';
import {
  buildExtraMaterialRequest,
  extraMaterialChoices,
  extraMaterialPreview,
  matchStockChoice,
  parseDepotStockAmounts,
  stockChoiceAvailability,
} from '#/field/finish/extraMaterial';
import { materialRequest, materialRequestToMap } from '#/model/materialRequest';

const line = (stokId: string | null, ad: string, miktar = 1, birim = 'adet') => ({
  ad,
  miktar,
  birim,
  stokId,
  hazir: false,
  kaynak: '' as const,
});

// Card "k" lies in the vehicle and the depot but appears once, with the vehicle's line. The entry
// without an id and the one that isn't a map drop out.
test('a material is found wherever it lies, the technician’s vehicle first', () => {
  const depot = parseDepotStockAmounts([
    { id: 'k', ad: ' NYM kablo 3x2,5 ', miktar: 0.0004, birim: 'metre' },
    { id: 'b', ad: 'Kablo bağı', miktar: 40 },
    { id: '', ad: 'Kartsız' },
    'bozuk',
  ]);
  // Only "Vana" has a stock id, so the handwritten line can't become a choice.
  const list = materialRequest.read(
    't',
    { tur: 'liste', kalemler: [line('v', 'Vana'), line(null, 'Elle yazılan')] },
    new Date(),
  );
  const choices = extraMaterialChoices([line('k', 'NYM kablo 3x2,5', 12, 'metre')], [list], depot);
  // 0.0004 metres count as nothing in the depot. "Vana" is in neither place, hence its empty text.
  expect(choices.map((choice) => [choice.line.ad, stockChoiceAvailability(choice)])).toEqual([
    ['NYM kablo 3x2,5', 'aracında 12 metre · depoda yok'],
    ['Vana', ''],
    ['Kablo bağı', 'depoda 40 adet'],
  ]);
  // "kab" is too short. "KABLO" finds the name that starts with it, although an earlier choice
  // contains it too.
  const found = ['kab', 'KABLO', 'nym k', 'musluk'].map((name) => matchStockChoice(name, choices)?.line.ad);
  expect(found).toEqual([undefined, 'Kablo bağı', 'NYM kablo 3x2,5', undefined]);
});

test('the depot gets whole pieces as a count, everything else as a line', () => {
  const asking = { appointment: { id: 'r', musteriAd: 'Ece Öz' }, uid: 'usta', name: 'Hasan' };
  const sent = (quantity: number, unit: string, stockId: string | null = null) => {
    const wanted = { name: ' Boru ', quantity, unit, reason: 'Yetmedi', stockId };
    return materialRequestToMap(buildExtraMaterialRequest(wanted, asking, new Date()));
  };
  expect(sent(2.5, 'metre')).toMatchObject({
    ad: 'Boru',
    adet: 3,
    durum: 'bekliyor',
    randevuId: 'r',
    ustaUid: 'usta',
    kalemler: [{ ad: 'Boru', miktar: 2.5, birim: 'metre' }],
  });
  expect(sent(2, 'adet')).toMatchObject({ adet: 2, neden: 'Yetmedi' });
  expect(sent(2, 'adet')).not.toHaveProperty('kalemler');
  // A stock id forces a line even for whole pieces, as the count alone couldn't carry it.
  expect(sent(2, 'adet', 'k').kalemler).toHaveLength(1);
  const preview = { name: 'Boru ', quantity: 2.5, unit: 'metre', reason: 'Yetmedi', stockId: null };
  expect(extraMaterialPreview(preview)).toBe('Boru × 2,5 metre · Yetmedi');
});
