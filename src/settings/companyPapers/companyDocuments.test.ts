/*
 * Pins the wording and form rules of company documents: what the list says about expiry on either
 * side of each limit, which facts enter a line, what a change of kind does to name and issuer, and
 * which forms are refused. Records come from the model's own reader with a fixed "today", so the
 * outcome doesn't hang on the day the tests run.
 */
import { expect, test } from 'vitest';
import { companyDocument } from '#/model/companyDocument';
import {
  changeDocumentKind,
  companyDocumentForm,
  companyDocumentProblem,
  type DocumentKind,
} from '#/settings/companyPapers/companyDocumentForm';
import { companyDocumentFacts, companyDocumentRow } from '#/settings/companyPapers/companyDocumentTexts';

/**
 * Noon at +03:00, the offset in which the ends below are written.
 */
const today = new Date('2026-12-30T09:00:00Z');
/**
 * A stored date is read through its toDate(), so the text is wrapped in an object that has one;
 * null passes through as "no end".
 */
const certificate = (bitis: string | null, fields: object = {}) =>
  companyDocument.read(
    'b',
    { ad: 'MYK belgesi', bitis: bitis && { toDate: () => new Date(bitis) }, ...fields },
    today,
  );

// The limits count calendar days, not hours: one minute before midnight is already expired,
// midnight itself is still "today". From 30 December to 28 February are 1 + 31 + 28 = 60 days, the
// last count that is told; 1 March makes 61 and gives no text.
test.each([
  ['2026-12-29T23:59:00+03:00', 'süresi doldu'],
  ['2026-12-30T00:00:00+03:00', 'bugün bitiyor'],
  ['2026-12-31T00:00:00+03:00', '1 gün kaldı'],
  ['2027-02-28T00:00:00+03:00', '60 gün kaldı'],
  ['2027-03-01T00:00:00+03:00', ''],
  [null, ''],
])('a document that ends on %s: "%s"', (end, told) => {
  expect(companyDocumentRow(certificate(end), today).expiry).toBe(told);
});

test('only what is known stands in the lines', () => {
  const one = certificate('2027-05-01T00:00:00+03:00', { no: '12', kisi: 'Hasan Çelik' });
  expect(companyDocumentRow(one, today)).toMatchObject({
    title: 'MYK belgesi · Hasan Çelik',
    facts: 'No 12 · bitiş 01.05.2027',
  });
  expect(companyDocumentFacts(one)).toBe('Hasan Çelik · No 12 · bitiş 01.05.2027');
  // The name isn't among the facts, so a document with nothing but a name gives an empty line.
  expect(companyDocumentFacts(certificate(null))).toBe('');
});

test('another kind replaces the usual name and issuer, never what was typed', () => {
  // Applies the kinds one after the other, each to the form that the one before left behind.
  const chosen = (form: ReturnType<typeof companyDocumentForm>, ...kinds: DocumentKind[]) => {
    const { ad, veren } = kinds.reduce(changeDocumentKind, form);
    return [ad, veren];
  };
  const empty = companyDocumentForm(undefined);
  expect(chosen(empty, 'myk')).toEqual(['MYK Mesleki Yeterlilik Belgesi', '']);
  expect(chosen(empty, 'myk', 'tse_hyb')).toEqual(['TSE Hizmet Yeterlilik Belgesi', 'TSE']);
  // The usual texts of the former kind go away again when the next kind has none of its own.
  expect(chosen(empty, 'tse_hyb', 'diger')).toEqual(['', '']);
  expect(chosen({ ...empty, ad: 'Belgemiz', veren: 'Oda' }, 'tse_hyb', 'diger')).toEqual(['Belgemiz', 'Oda']);
});

test('a document has a name, and does not end before it was given', () => {
  const [day, before] = [new Date('2026-05-02'), new Date('2026-05-01')];
  const form = { ...companyDocumentForm(undefined), ad: 'TSE' };
  expect(companyDocumentProblem({ ...form, ad: ' ' })).toBe('Belgenin adını yaz.');
  // Ending on the day it was given is allowed; one day earlier is not.
  expect(companyDocumentProblem({ ...form, alinma: day, bitis: day })).toBeUndefined();
  expect(companyDocumentProblem({ ...form, alinma: day, bitis: before })).toBe(
    'Bitiş, alınış tarihinden önce olamaz.',
  );
});
