import { expect, test } from 'vitest';
import {
  buildMapsSearchLink,
  customerPhoneKey,
  dialledNumber,
  formatPhoneTr,
  normalizePhoneForWhatsApp,
  phoneSpellings,
  validatePhoneTr,
} from '#/kit/text/phones';

test('one mobile number reads the same however it was typed', () => {
  for (const typed of ['05321234567', '+90 532 123 45 67', '5321234567', '0 (532) 123-45-67']) {
    expect(formatPhoneTr(typed), typed).toBe('0532 123 45 67');
    expect(normalizePhoneForWhatsApp(typed), typed).toBe('905321234567');
    expect(customerPhoneKey(typed), typed).toBe('5321234567');
    expect(validatePhoneTr(typed), typed).toBeNull();
  }
  expect(normalizePhoneForWhatsApp('0090 532 123 45 67')).toBe('905321234567');
  expect(formatPhoneTr('02121234567')).toBe('0212 123 45 67');
});

test.each([
  // An extension, or a second number.
  ['0216 333 44 55 dahili 112', '02163334455', '902163334455'],
  ['0216 333 44 55 - 56', '02163334455', '902163334455'],
  ['0532 111 22 33 / 0216 333 44 55', '05321112233', '905321112233'],
  ['532 111 22 33, 533 444 55 66', '5321112233', '905321112233'],
  ['+90 216 333 44 55 (112)', '+902163334455', '902163334455'],
  ['444 0 123 dahili 1234', '4440123', null],
  // Each way to begin a number.
  ['+90 (0) 216 333 44 55', '+902163334455', '902163334455'],
  ['90 216 333 44 55', '+902163334455', '902163334455'],
  ['0090 532 111 22 33', '+905321112233', '905321112233'],
  ['532 111 22 33', '5321112233', '905321112233'],
  // Other countries, with "+", 00 or neither.
  ['+49 151 12345678', '+4915112345678', '4915112345678'],
  ['0049 151 12345678', '004915112345678', '4915112345678'],
  ['55 11 91234 5678', '5511912345678', '5511912345678'],
  ['+216 71 234 567', '+21671234567', '21671234567'],
  ['112', '112', null],
  ['yok', '', null],
])('%s is dialled as %s, and written to at %s', (typed, dialled, chat) => {
  expect(dialledNumber(typed)).toBe(dialled);
  expect(normalizePhoneForWhatsApp(typed)).toBe(chat);
});

test('one number is asked for in the ways in which it is written', () => {
  const spellings = phoneSpellings('5321234567');
  for (const typed of [
    '05321234567',
    '0532 123 45 67',
    '0532 123 4567',
    '+90 532 123 45 67',
    '0 (532) 123 45 67',
    '(0532) 123 45 67',
    '0532 1234567',
    '0532.123.45.67',
  ]) {
    expect(spellings).toContain(typed);
  }
  expect(new Set(spellings.map(customerPhoneKey))).toEqual(new Set(['5321234567']));
  expect([phoneSpellings('+49 151 12345678'), phoneSpellings('112')]).toEqual([['+49 151 12345678'], []]);
});

test('short and foreign numbers stay as they are', () => {
  expect(formatPhoneTr(' 112 ')).toBe('112');
  expect(normalizePhoneForWhatsApp('12345')).toBeNull();
  expect(normalizePhoneForWhatsApp('+49 151 12345678')).toBe('4915112345678');
  expect(customerPhoneKey('112')).toBe('');
});

test('a wrong number is told before it is saved', () => {
  expect(validatePhoneTr('0532 123 45 678')).toMatch(/^Numara fazla/);
  for (const typed of ['0532 123 45 6', '532 123', '+90 532']) {
    expect(validatePhoneTr(typed), typed).toMatch(/^Numara eksik/);
  }
  for (const typed of ['', '+49 151 12345678', '0049 151 12345678', '444 0 123', '444 0 123 dahili 1234']) {
    expect(validatePhoneTr(typed), typed).toBeNull();
  }
});

test('an address can hold any character', () => {
  const link = new URL(buildMapsSearchLink('Çiçek Sk. 5/2 & #3'));
  expect([...link.searchParams]).toEqual([
    ['api', '1'],
    ['query', 'Çiçek Sk. 5/2 & #3'],
  ]);
});
