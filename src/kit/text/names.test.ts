import { expect, test } from 'vitest';
import { capitalizeWords, formatPersonName, nameInitials, splitPersonName } from '#/kit/text/names';

test('documents show the surname in capitals, honorifics are none', () => {
  const names = ['ada deniz kara, kat 2', 'deniz bey', 'IŞIL', 'ismail ışık', ''];
  expect(names.map(formatPersonName)).toEqual(['Ada Deniz KARA', 'Deniz Bey', 'Işıl', 'İsmail IŞIK', '']);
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
