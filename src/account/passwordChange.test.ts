import { expect, test, vi } from 'vitest';
import { passwordChangeProblem } from '#/account/passwordChange';

vi.mock('#/account/signInClient', () => ({ signInClient: {} }));

test.each([
  ['', 'abcdefg1', 'abcdefg1', 'Mevcut şifreni yaz.'],
  ['eski', 'abcdef1', 'başka', 'Yeni şifre en az 8 karakter olmalı.'],
  ['eski', 'abcdefgh', 'abcdefgh', 'Yeni şifrede en az bir harf ve bir rakam olsun.'],
  ['eski', '12345678', '12345678', 'Yeni şifrede en az bir harf ve bir rakam olsun.'],
  ['abcdefg1', 'abcdefg1', 'abcdefg2', 'Yeni şifreler aynı değil.'],
  ['abcdefg1', 'abcdefg1', 'abcdefg1', 'Yeni şifre eskisiyle aynı olamaz.'],
  ['eski', 'ç1234567', 'ç1234567', undefined],
])('from "%s" to "%s", repeated as "%s": %s', (current, fresh, repeated, problem) => {
  expect(passwordChangeProblem(current, fresh, repeated)).toBe(problem);
});
