import { expect, test } from 'vitest';
import {
  buildLoginAddresses,
  generateAccountUserName,
  userNameFromPersonName,
  userNameProblem,
  userNameVariants,
} from '#/model/userName';

test.each([
  ['  Depo Şube 2 ', ['deposube2@x.tr']],
  ['USTA', ['usta@x.tr']],
  ['İIıi\u0307', ['iiii@x.tr']],
  ['Hâl 1', ['hal1@x.tr', 'hl1@x.tr']],
  ['Â î', ['ai@x.tr']],
  [' Ali@Firma.com ', ['ali@firma.com']],
])('%j signs in as %j', (typed, addresses) => {
  expect(buildLoginAddresses(typed, 'x.tr')).toEqual(addresses);
});

test.each([
  ['', undefined],
  ['Ali Can', undefined],
  [`a${'b'.repeat(29)}`, undefined],
  [`a${'b'.repeat(30)}`, '3-30'],
  ['ab', '3-30'],
  ['1usta', '3-30'],
  ['ali-can', '3-30'],
  ['ali..can', 'iki nokta'],
  ['ali.', 'iki nokta'],
])('a chosen name %j: %s', (typed, problem) => {
  const found = userNameProblem(typed);
  if (problem) expect(found).toContain(problem);
  else expect(found).toBeUndefined();
});

test('a name made from a person has room for a number', () => {
  expect(userNameFromPersonName('Şube Çalışanı')).toBe('subecalisani');
  expect(userNameFromPersonName('…')).toBe('kisi');
  const variants = userNameVariants(userNameFromPersonName('x'.repeat(40)));
  expect([variants[0]!.length, variants[1], variants.length]).toEqual([30, `${'x'.repeat(28)}2`, 50]);
});

test('a name made from a business is shorter, and never empty', () => {
  expect(generateAccountUserName('Güneydoğu İklimlendirme ve Tesisat')).toBe('guneydoguiklimlendirmeve');
  expect(generateAccountUserName(' & ')).toBe('usta');
});
