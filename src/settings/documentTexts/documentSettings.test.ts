/*
 * Covers the rules behind the document settings page: which fields are sent to the server and in
 * what shape, how the form texts are stored, what counts as a valid tax number or e-mail, and when
 * the price note warns about stored prices. The cases start from one business profile and the
 * settings derived from it.
 */
import { expect, test } from 'vitest';
import { readUserProfile } from '#/model/user';
import {
  documentFieldChanges,
  documentSettings,
  serviceFormChanges,
  validateDocumentEmail,
  validateTaxNumber,
  vatNoteText,
} from '#/settings/documentTexts/documentSettings';

/**
 * The form texts are left out on purpose for the test of their defaults below.
 */
const business = readUserProfile('p', { fiyatKdv: 'haric', vergiNo: '1234567890', vergiDairesi: 'Kadıköy' });
const typed = documentSettings(business);

test('only what was changed goes to the server, in the form in which it is kept', () => {
  expect(documentFieldChanges(business, typed)).toEqual({});
  // Differs from the stored values in spaces alone, which are removed before comparing, so nothing
  // is left to send.
  const spaced = { vergiNo: ' 123 456 7890 ', vergiDairesi: ' Kadıköy ' };
  expect(documentFieldChanges(business, { ...typed, ...spaced })).toEqual({});
  // An emptied price choice is a change like any other and must be sent as ''. Runs of spaces in
  // the tax office shrink to one, and the case of the e-mail is kept.
  const changed = { fiyatKdv: '' as const, vergiDairesi: 'Büyük   Mükellefler', firmaEposta: ' Bilgi@a.co ' };
  expect(documentFieldChanges(business, { ...typed, ...changed })).toEqual({
    fiyatKdv: '',
    vergiDairesi: 'Büyük Mükellefler',
    firmaEposta: 'Bilgi@a.co',
  });
});

test('the form texts start with the usual ones, and are all stored', () => {
  expect(serviceFormChanges({ ...typed, yetkiliServisMarka: ' Baymak ' })).toMatchObject({
    formBaslik: 'Servis Formu',
    formTesekkur: 'Bizi tercih ettiğiniz için teşekkür ederiz.',
    formSartlarGoster: true,
    yetkiliServisMarka: 'Baymak',
  });
});

// Empty is allowed, as are 10 or 11 digits with spaces between them; 9, 12 or a letter are not.
test.each([
  ['', true],
  ['123 456 7890', true],
  ['12345678901', true],
  ['123456789', false],
  ['123456789012', false],
  ['12345678x0', false],
])('the tax number "%s" is right: %s', (number, isRight) => {
  expect(validateTaxNumber(number) === undefined).toBe(isRight);
});

// The last address has 97 + 4 = 101 characters, one more than allowed.
test.each([
  ['', true],
  [' a@b.c ', true],
  ['a@b', false],
  ['a b@c.de', false],
  [`${'a'.repeat(97)}@b.c`, false],
])('the address "%s" is right: %s', (address, isRight) => {
  expect(validateDocumentEmail(address) === undefined).toBe(isRight);
});

// Without a choice, a team's prices count as without VAT and a single user's as with it. So going
// from '' to "haric" changes the meaning for a single user, while going from "haric" to '' changes
// nothing for a team.
test.each([
  [true, 'haric', '', false],
  [true, 'haric', 'dahil', true],
  [true, 'haric', 'haric', false],
  [false, '', 'dahil', false],
  [false, '', 'haric', true],
] as const)(
  'who changes what his stored prices mean is told: team %s, from "%s" to "%s"',
  (isletme, fiyatKdv, choice, isTold) => {
    const text = vatNoteText(choice, { ...business, isletme, fiyatKdv });
    expect(text.endsWith('yeni seçime göre sen düzelt.')).toBe(isTold);
  },
);
