import { expect, test } from 'vitest';
import {
  capitalizeWords,
  formatPersonName,
  formatPersonOrPlace,
  nameInitials,
  splitPersonName,
} from '#/kit/text/names';

test('documents show the surname in capitals, honorifics are none', () => {
  const names = ['ada deniz kara, kat 2', 'deniz bey', 'IŞIL', 'ismail ışık', ''];
  expect(names.map(formatPersonName)).toEqual(['Ada Deniz KARA', 'Deniz Bey', 'Işıl', 'İsmail IŞIK', '']);
});

test.each([
  ['Marmara Evleri A Blok Yöneticiliği', 'Marmara Evleri A Blok Yöneticiliği'],
  ['MARMARA SITESI', 'MARMARA SITESI'],
  ['güneş apt., kat 2', 'Güneş Apt.'],
  ['ABC plaza', 'ABC Plaza'],
  ['Papatya Anaokulu', 'Papatya Anaokulu'],
  ['Konak İş Hanı', 'Konak İş Hanı'],
  ['Efes iş merkezi', 'Efes İş Merkezi'],
  // People, whatever their flat is called.
  ['Ada Kaya, Güneş Apartmanı', 'Ada KAYA'],
  ['ali aparttan', 'Ali APARTTAN'],
  ['Deniz Otelci', 'Deniz OTELCİ'],
  ['Deniz Cihani', 'Deniz CİHANİ'],
])('"%s" stands on documents as "%s"', (typed, expected) => {
  expect(formatPersonOrPlace(typed)).toBe(expected);
});

test('a typed name is tidied and split', () => {
  expect(capitalizeWords('  ismail McDonald  ABC 2b')).toBe('İsmail McDonald ABC 2b');
  expect(splitPersonName(' Ada  Deniz Kara')).toEqual({ firstName: 'Ada Deniz', surname: 'Kara' });
  expect(splitPersonName('Deniz Hanım')).toEqual({ firstName: 'Deniz Hanım', surname: '' });
  expect(splitPersonName('Ada Kara, kat 2')).toEqual({ firstName: 'Ada Kara, kat 2', surname: '' });
});

test('a badge shows two letters, a letter with its marks counting as one', () => {
  expect(['ada deniz kara', 'ışık', 'i', 'g\u0306ul', ' '].map(nameInitials)).toEqual([
    'AD',
    'IŞ',
    'İ',
    'G\u0306U',
    '?',
  ]);
});
