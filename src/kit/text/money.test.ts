import { expect, test } from 'vitest';
import {
  enteredAmount,
  formatLira,
  formatTl,
  parseMoneyRounded,
  parseMoneyText,
  roundingHint,
} from '#/kit/text/money';

test('lira keep their sign on the same line', () => {
  expect(formatLira(-2500)).toBe('-2.500\u00a0₺');
  expect(formatTl(15000)).toBe('15.000 TL');
});

test('typed numbers are read in the Turkish and the computer form', () => {
  const rows: [string, number | null][] = [
    ['1.250,50', 1250.5],
    ['1,250.50', 1250.5],
    ['1.250', 1250],
    ['12.500.000', 12_500_000],
    ['-1.250', -1250],
    ['0.250', 0.25],
    ['12,5', 12.5],
    ['12.5', 12.5],
    [',5', 0.5],
    ['12,', 12],
    [' 1\u00a0250 ', 1250],
    ['1.2.3', null],
    ['1,2,3', null],
    ['0x10', null],
    ['Infinity', null],
    ['1e999', null],
    ['-', null],
    [' ', null],
    ['', null],
  ];
  for (const [typed, value] of rows) expect(parseMoneyText(typed), typed).toBe(value);
});

test('typed money becomes whole lira, never negative', () => {
  const rows: [string, number | null][] = [
    ['1.250,75', 1251],
    ['1.250,49', 1250],
    ['1.250', 1250],
    ['12.5', 13],
    ['12.49', 12],
    ['12.5 TL', 13],
    ['1.500 TL', 1500],
    ['₺ 2.000', 2000],
    ['-50', 50],
    [',5', null],
    ['abc', null],
    ['99999999999999999999', null],
  ];
  for (const [typed, lira] of rows) expect(parseMoneyRounded(typed), typed).toBe(lira);
  expect(enteredAmount('')).toBe(0);
});

test('the hint appears when kuruş are lost', () => {
  const thirteen = 'Kuruş yuvarlanır; 13\u00a0₺ olarak kaydedilir.';
  expect(roundingHint('12,50')).toBe(thirteen);
  expect(roundingHint('12,00')).toBeNull();
  expect(roundingHint('12.00')).toBe('Kuruş yuvarlanır; 12\u00a0₺ olarak kaydedilir.');
  expect(roundingHint('1.250')).toBeNull();
  expect(['12.5 TL', '12.5 ₺'].map(roundingHint)).toEqual([thirteen, thirteen]);
});
