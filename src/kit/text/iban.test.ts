import { expect, test } from 'vitest';
import { formatIbanGroups, ibanInputFormatter } from '#/kit/text/iban';
import { normalizeWhileTyping, withCaret } from '#/kit/text/typing';

test('an IBAN is shown in groups of four', () => {
  expect(formatIbanGroups('tr33 00061 0051978 6457 841326')).toBe('TR33 0006 1005 1978 6457 8413 26');
  expect(formatIbanGroups('TR33')).toBe('TR33');
});

test('it is grouped while it is typed, the caret staying at its character', () => {
  const type = (before: [string, number], after: [string, number]) =>
    ibanInputFormatter(withCaret(...before), withCaret(...after));
  expect(type(['TR33', 4], ['TR330', 5])).toEqual(withCaret('TR33 0', 6));
  expect(type(['TR33 0006', 2], ['TR933 0006', 3])).toEqual(withCaret('TR93 3000 6', 3));
  // Backspace behind the blank, and forward delete before it.
  expect(type(['TR33 0006', 5], ['TR330006', 4])).toEqual(withCaret('TR30 006', 3));
  expect(type(['TR33 0006', 4], ['TR330006', 4])).toEqual(withCaret('TR33 006', 4));
});

test('a field that normalises its text keeps the caret', () => {
  const lower = (text: string) => text.toLowerCase().replace(/\s/g, '');
  expect(normalizeWhileTyping(withCaret('Ada Kara', 5), lower)).toEqual(withCaret('adakara', 4));
  expect(normalizeWhileTyping({ text: 'Ada', start: -1, end: -1 }, lower)).toEqual(withCaret('ada', 3));
});
