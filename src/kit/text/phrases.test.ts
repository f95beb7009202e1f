import { expect, test } from 'vitest';
import { distinctTexts } from '#/kit/text/distinctTexts';
import {
  allOfCountText,
  genitiveOf,
  isCoveredByLongerPhrase,
  joinNonBlankWithDot,
  joinWithVe,
  locativeOf,
  lowerFirstUnlessAbbreviation,
  matchesAnyKeyword,
  splitCommaList,
  tidyCommaList,
} from '#/kit/text/phrases';

test('the genitive follows the last vowel', () => {
  const names = ['Petek', 'Kombi', 'Kaya', 'Kat', 'Boru', 'Göl', 'Ütü', 'IŞIK', 'TV', 'Kemal', 'RESUL', ' '];
  expect(names.map(genitiveOf)).toEqual([
    "Petek'in",
    "Kombi'nin",
    "Kaya'nın",
    "Kat'ın",
    "Boru'nun",
    "Göl'ün",
    "Ütü'nün",
    "IŞIK'ın",
    "TV'in",
    "Kemal'in",
    "RESUL'ün",
    '',
  ]);
});

test('the locative follows the last vowel and the last letter', () => {
  const days = ['1 Şubat', '2 Mayıs', '3 Haziran', '4 Eylül', '5 Ekim', '31 Aralık', 'Ürgüp'];
  expect(days.map(locativeOf)).toEqual([
    "1 Şubat'ta",
    "2 Mayıs'ta",
    "3 Haziran'da",
    "4 Eylül'de",
    "5 Ekim'de",
    "31 Aralık'ta",
    "Ürgüp'te",
  ]);
});

test('typed lists lose repeats and what a longer entry already says', () => {
  expect(tidyCommaList('Kombi bakımı, kombi bakımı , petek, Kombi')).toBe('Kombi bakımı, petek');
  expect(tidyCommaList(' Petek ')).toBe('Petek');
  expect(tidyCommaList('Acil, kapı açılmıyor')).toBe('Acil, kapı açılmıyor');
  expect(splitCommaList('a, b,, a ,A,1,5 bar, 2,a\nc')).toEqual(['a', 'b', 'A', '1,5 bar', '2', 'a\nc']);
  expect(isCoveredByLongerPhrase('kapak', 'kapağı değişimi')).toBe(true);
  expect(isCoveredByLongerPhrase('petek', 'petek')).toBe(false);
  expect(isCoveredByLongerPhrase('petek temizliği', 'petekler')).toBe(false);
});

test('choices of one name can be told apart', () => {
  expect(distinctTexts(['Veli Can', 'VELİ CAN', 'Can Veli'])).toEqual([
    'Veli Can',
    'VELİ CAN (2)',
    'Can Veli',
  ]);
});

test('sentences are put together in Turkish', () => {
  expect(joinWithVe(['tahsilatlar', 'ay cirosu', 'teklifler'])).toBe('tahsilatlar, ay cirosu ve teklifler');
  expect(joinWithVe([])).toBe('');
  expect(joinNonBlankWithDot(['Klima', ' ', 'Salon'])).toBe('Klima · Salon');
  expect([2, 10, 11, 1].map(allOfCountText)).toEqual(['ikisi de', 'onu da', '11 işin hepsi', '1 işin hepsi']);
  expect(['İç ünite', 'VRF sistem', 'Işık', 'A blok'].map(lowerFirstUnlessAbbreviation)).toEqual([
    'iç ünite',
    'VRF sistem',
    'ışık',
    'a blok',
  ]);
});

test.each([
  ['Yıllık bakım', true],
  ['KOMBİ BAKIMI', true],
  ['KOMBI BAKIMI', true],
  ['Kombi bakimi', true],
  ['Gaz dolumu ', true],
  ['GAZ DOLUMU', true],
  ['FILTRE DEGISIMI', true],
  ['Tezgâh altı filtre değişimi', true],
  ['SU DEPOSU TEMIZLIGI', true],
  ['Su akıtıyor\nFiltre değişimi, 1,5 bar', true],
  ['Filtre değişiminden sonra su akıtıyor', false],
  ['Temizlik eksikleri', false],
  ['Su değişimi', false],
  ['Arıza', false],
])('"%s" is maintenance or installation: %s', (text, isMeant) => {
  expect(matchesAnyKeyword([text], ['gaz dolumu', 'Filtre değişimi', 'Temizlik'])).toBe(isMeant);
});
