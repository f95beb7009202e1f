import { expect, test } from 'vitest';
import { type StockCardRecord, stockCard } from '#/model/stockCard';
import type { Fields } from '#/model/writes';
import {
  formOfLine,
  isRefrigerantGasLine,
  type LineForm,
  lineFromForm,
  linkedByName,
  quantityInBaseUnit,
  withName,
  withSmallUnit,
  withStockCard,
} from '#/quotes/lines/lineForm';

const card = (id: string, more: Fields): StockCardRecord => stockCard.read(id, more, new Date(0));
const gas = card('gas', {
  ad: 'R410A',
  birim: 'kg',
  miktar: 5,
  satisFiyati: 1200,
  alisFiyati: 800,
  ortalamaMaliyet: 810,
});
const line = (miktar: number, birim: string) => ({
  stokId: null,
  ad: 'Boru',
  miktar,
  birim,
  birimFiyat: 0,
  birimMaliyet: 0,
});

test('gas from the stock is typed in grams and stored in kilos', () => {
  const taken = withStockCard(formOfLine(undefined, []), gas);
  expect(taken).toMatchObject({ inSmallUnit: true, miktar: '', birimFiyat: '1.200', birimMaliyet: '810' });
  expect(lineFromForm({ ...taken, miktar: '750' }, true)).toEqual({
    stokId: 'gas',
    ad: 'R410A',
    miktar: 0.75,
    birim: 'kg',
    birimFiyat: 1200,
    birimMaliyet: 810,
  });
  // The next one has to be bought.
  expect(withStockCard(formOfLine(undefined, []), { ...gas, miktar: 0 }).birimMaliyet).toBe('800');
  // What was typed counts, unless nobody was asked.
  const costs = [true, false].map(
    (asked) => lineFromForm({ ...taken, birimMaliyet: '900' }, asked).birimMaliyet,
  );
  expect(costs).toEqual([900, 810]);
  const names: [string, string, boolean][] = [
    ['R410A', 'kg', true],
    ['Soğutucu r 32', 'kg', true],
    ['R-22 tüp', 'kg', true],
    ['FREON', 'kg', true],
    ['Boru 410', 'kg', false],
    ['R410A', 'adet', false],
  ];
  for (const [name, unit, isGas] of names) expect(isRefrigerantGasLine(name, unit), name).toBe(isGas);
});

test('the price agreed for a line written by hand stays when its product comes into the stock', () => {
  const boiler = (id: string, more: Fields) => card(id, { ad: 'ecoTEC 24 kW', birim: 'adet', ...more });
  const sold = formOfLine({ ...line(1, 'adet'), birimFiyat: 38_500 }, []);
  const linked = withStockCard(sold, boiler('fatura', { satisFiyati: 0 }));
  const priceWith = (form: LineForm, more: Fields) => withStockCard(form, boiler('x', more)).birimFiyat;
  expect(linked).toMatchObject({ stokId: 'fatura', birimFiyat: '38.500' });
  expect(priceWith(sold, { satisFiyati: 41_000 })).toBe('38.500');
  // Another boiler in place of the first, and a box in place of a piece, have prices of their own.
  expect(priceWith(linked, { satisFiyati: 41_000 })).toBe('41.000');
  expect(priceWith(withName(linked, ''), { satisFiyati: 41_000 })).toBe('41.000');
  expect(priceWith(sold, { satisFiyati: 41_000, birim: 'kutu' })).toBe('41.000');
  expect(priceWith(formOfLine(undefined, []), { satisFiyati: 41_000 })).toBe('41.000');
});

test('parts of a unit open in the small one, and switching keeps the quantity', () => {
  const shown = (miktar: number, birim: string) => {
    const { miktar: typed, inSmallUnit } = formOfLine(line(miktar, birim), []);
    return [typed, inSmallUnit];
  };
  expect([shown(0.5, 'kg'), shown(2, 'kg'), shown(0.29, 'metre'), shown(0.5, 'adet')]).toEqual([
    ['500', true],
    ['2', false],
    ['29', true],
    ['0,5', false],
  ]);
  const kilos = { ...formOfLine(line(2, 'kg'), []), miktar: '1,5' };
  const grams = withSmallUnit(kilos, true);
  expect([grams.miktar, withSmallUnit(grams, false).miktar]).toEqual(['1500', '1,5']);
  const typed = ['1.250', '', '2e3', '-1', 'x'].map((miktar) => quantityInBaseUnit({ ...kilos, miktar }));
  expect(typed).toEqual([1.25, null, null, -1, null]);
  // Less than a gram is what the scales say in kilos.
  const weighed = ['350', '1', '0,35', '0'].map((miktar) => quantityInBaseUnit({ ...grams, miktar }));
  expect(weighed).toEqual([0.35, 0.001, 0.35, 0]);
  const filled = ['1,2', '1.200', '2', '50', '1200'].map((miktar) =>
    quantityInBaseUnit({ ...grams, ad: 'R32 Gaz', miktar }),
  );
  expect(filled).toEqual([1.2, 1.2, 2, 0.05, 1.2]);
  // Opened and saved again, a line stays as it was.
  const kept = [0.005, 0.05].map((miktar) => formOfLine({ ...line(miktar, 'kg'), ad: 'R32' }, []));
  expect(kept.map(quantityInBaseUnit)).toEqual([0.005, 0.05]);
});

test('a typed name means the product, unless it is counted in another unit', () => {
  const typed = { ...formOfLine(undefined, []), ad: ' r410a ', birim: 'kg' };
  expect(linkedByName(typed, [gas])).toMatchObject({ stokId: 'gas', stockCost: 810, birimMaliyet: '810' });
  expect(linkedByName({ ...typed, birim: 'adet' }, [gas]).stokId).toBeNull();
  const bottle = card('tup', { ad: 'R410A', birim: 'adet' });
  expect(linkedByName({ ...typed, birim: 'adet' }, [gas, bottle]).stokId).toBe('tup');
  expect(linkedByName({ ...typed, birimMaliyet: '700' }, [gas]).birimMaliyet).toBe('700');
});

test('a product stays the same while it is reworded, not when its name is written anew', () => {
  const taken = withStockCard(formOfLine(undefined, []), gas);
  expect(withName(taken, 'R410A gaz (dolum)')).toMatchObject({ stokId: 'gas', birimMaliyet: '810' });
  const other = withName(withName(taken, 'M'), 'Manometre');
  expect(other).toMatchObject({ ad: 'Manometre', stokId: null, birimFiyat: '1.200', birimMaliyet: '' });
});
