import { expect, test } from 'vitest';
import {
  capitalizeFirstTr,
  compareTurkish,
  foldForSearch,
  searchKey,
  searchKeyTr,
  toLowerCaseTr,
  toUpperTr,
} from '#/kit/text/turkish';

test('both letters i keep their dot or its absence', () => {
  expect(toLowerCaseTr('IŞIK İSTANBUL')).toBe('ışık istanbul');
  expect(toUpperTr('ılık istanbul')).toBe('ILIK İSTANBUL');
  expect(['IŞIL', 'izmir', ''].map(capitalizeFirstTr)).toEqual(['Işıl', 'İzmir', '']);
});

test('lists stand in the order of the Turkish alphabet', () => {
  const sorted = [
    '2. Kat',
    'Ada',
    'Ada Can',
    'cam',
    'Çay',
    'dal',
    'ILIK',
    'İğne',
    'oz',
    'Öz',
    'pas',
    'Sarı',
    'şal',
  ];
  expect([...sorted].reverse().sort(compareTurkish)).toEqual(sorted);
  expect(compareTurkish(' ada ', 'ADA')).toBe(0);
  expect(compareTurkish('i\u0307ğne', 'İĞNE')).toBe(0);
});

test('a search meets names however they were typed', () => {
  expect(foldForSearch('ŞÜKRÜ Öztürk-Ltd.')).toBe('sukru ozturk-ltd.');
  expect(searchKey('Şükrü  Öztürk-Ltd.')).toBe('sukru ozturk ltd');
  expect(searchKeyTr(' Çağrı Işık ')).toBe('cagri isik');
});
