import { expect, test } from 'vitest';
import {
  formatDecimalTr,
  formatNumberTr,
  formatPercentTr,
  formatQuantity,
  formatQuantityAndUnit,
  formatQuantityWithUnit,
  roundAwayFromZero,
} from '#/kit/text/numbers';

const table = <T>(write: (value: T) => string, rows: [T, string][]) => {
  for (const [value, text] of rows) expect(write(value), String(value)).toBe(text);
};

test('amounts are grouped and keep at most three decimals', () => {
  table(formatNumberTr, [
    [0, '0'],
    [999, '999'],
    [1234567, '1.234.567'],
    [1234.5, '1.234,5'],
    [0.1234, '0,123'],
    [2.0625, '2,063'],
    [-2500, '-2.500'],
    [-0.0001, '0'],
    [Number.NaN, 'NaN'],
    [Number.POSITIVE_INFINITY, '∞'],
  ]);
});

test('halves are rounded away from zero on both sides', () => {
  expect([2.5, -2.5, 2.4, -0.4].map(roundAwayFromZero)).toEqual([3, -3, 2, 0]);
});

test('only broken quantities are grouped when shown, none in a field', () => {
  table(formatQuantity, [
    [1250, '1250'],
    [1250.5, '1.250,5'],
    [1249.9996, '1250'],
  ]);
  table(formatDecimalTr, [
    [1250.5, '1250,5'],
    [0.1 + 0.2, '0,3'],
    [-2.5, '-2,5'],
    [12, '12'],
  ]);
});

test('less than one kg, litre or metre is told in the small unit', () => {
  const rows: [string, number, string][] = [
    ['kg', 0.25, '250 gr'],
    ['litre', 0.5, '500 ml'],
    ['metre', 0.35, '35 cm'],
    ['kg', 1, '1 kg'],
    ['kg', 0, '0 kg'],
    ['kg', -0.5, '-0,5 kg'],
    ['Kg', 0.25, '0,25 Kg'],
    ['adet', 1.5, '1,5 adet'],
  ];
  for (const [unit, quantity, text] of rows) expect(formatQuantityWithUnit(unit, quantity)).toBe(text);
  expect(formatQuantityAndUnit(0.25, ' kg ')).toBe('0,25 kg');
  expect(formatQuantityAndUnit(3, '  ')).toBe('3');
});

test('percentages have one decimal at most', () => {
  table(formatPercentTr, [
    [15, '%15'],
    [12.34, '%12,3'],
    [12.35, '%12,4'],
    [-3.25, '%-3,3'],
    [99.96, '%100'],
  ]);
});
