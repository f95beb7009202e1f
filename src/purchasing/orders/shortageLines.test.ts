import { expect, test } from 'vitest';
import { purchase } from '#/model/purchase';
import { stockCard } from '#/model/stockCard';
import { computeShortageLines, coveredMeanwhile, shortageLineText } from '#/purchasing/orders/shortageLines';

const now = new Date();
const card = (fields: object, id = 'vida') => stockCard.read(id, { ad: 'Vida', ...fields }, now);
const order = (durum: string, miktar: number, gelen = 0) =>
  purchase.read('p', { durum, kalemler: [{ stokId: 'vida', miktar, gelen }] }, now);

test.each([
  ['promised pieces are gone, and twice the minimum is enough', { kritik: 5, miktar: 8, rezerve: 3 }, [], 5],
  ['what is on its way counts', { kritik: 5, hedefMiktar: 20, miktar: 4 }, [order('siparis', 10, 4)], 10],
  [
    'what was refused or has come does not',
    { kritik: 5, miktar: 5 },
    [order('red', 9), order('tamam', 9)],
    5,
  ],
  ['an over-delivery takes nothing away', { kritik: 5, miktar: 5 }, [order('kismen', 3, 8)], 5],
  ['a target at the minimum is none', { kritik: 4, hedefMiktar: 4, miktar: 4 }, [], 4],
  ['a minus in promises is nonsense', { kritik: 4, miktar: 4, rezerve: -3 }, [], 4],
  ['no more digits than a scale shows', { kritik: 1, miktar: 0.76544 }, [], 1.235],
  ['a card that awaits its price is bought too', { kritik: 2, miktar: 0, onay: 'bekliyor' }, [], 4],
  ['covered already', { kritik: 5, miktar: 5 }, [order('onayda', 5)], undefined],
  ['above its minimum', { kritik: 5, miktar: 6 }, [], undefined],
  ['without a minimum', { miktar: -3 }, [], undefined],
  ['a service', { kritik: 5, kartTuru: 'hizmet' }, [], undefined],
  ['archived', { kritik: 5, aktif: false }, [], undefined],
])('%s', (_, fields, purchases, quantity) => {
  expect(computeShortageLines([card(fields)], purchases)[0]?.quantity).toBe(quantity);
});

test('products of one wholesaler stand together, each with what is left of it', () => {
  const low = (ad: string, tedarikciId: string) =>
    card({ ad, tedarikciId, kritik: 5, miktar: 2, birim: 'm' }, ad);
  const lines = computeShortageLines(
    [low('Boru', 'b'), low('Zımpara', 'a'), low('Bant', 'a'), low('Tel', '')],
    [],
  );
  expect(lines.map(shortageLineText)).toEqual([
    'Tel: 2 m kaldı, 8 m al',
    'Bant: 2 m kaldı, 8 m al',
    'Zımpara: 2 m kaldı, 8 m al',
    'Boru: 2 m kaldı, 8 m al',
  ]);
});

test('what a colleague asks for while the proposal is looked at isn’t short any longer', () => {
  const cards = [card({ kritik: 5, miktar: 2 }), card({ ad: 'Boru', kritik: 5, miktar: 2 }, 'boru')];
  const proposed = computeShortageLines(cards, []);
  expect(coveredMeanwhile(proposed, cards, [])).toEqual([]);
  expect(coveredMeanwhile(proposed, cards, [order('onayda', 8)]).map(({ ad }) => ad)).toEqual(['Vida']);
});
