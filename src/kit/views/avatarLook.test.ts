import { expect, test } from 'vitest';
import { avatarColor, avatarInitials } from '#/kit/views/avatarLook';

test.each([
  ['Deniz Kara', 'DK'],
  ['Deniz Işık Kara', 'DK'],
  ['Deniz Bey', 'D'],
  ['ilker ırmak usta', 'İI'],
  ['Kuzey Isı San. ve Tic. Ltd. Şti.', 'KI'],
  ['Deniz Kara, 2. kat Ada', 'DK'],
  ['3M 7. Şube', 'Ş'],
  ['  ', ''],
  ['Usta', ''],
])('initials of "%s"', (name, initials) => {
  expect(avatarInitials(name)).toBe(initials);
});

test('a name keeps its colour, whatever blanks surround it', () => {
  expect(avatarColor(' Ada ')).toBe(avatarColor('Ada'));
  expect(avatarColor('')).toBe('#8D6E63');
  expect(avatarColor('b')).toBe('#26A69A');
});
