import { caretAfter, caretOf, type Typed, withCaret } from '#/kit/text/typing';

export const cleanIban = (iban: string) => iban.replace(/\s/g, '').toUpperCase();

export const formatIbanGroups = (iban: string) => cleanIban(iban).replace(/.{4}(?=.)/gsu, '$& ');

/** Groups an IBAN while it is typed. Deleting a blank between groups deletes the character beside it. */
export function ibanInputFormatter(before: Typed, typed: Typed): Typed {
  let { text } = typed;
  let caret = caretOf(typed);
  if (before.text === `${text.slice(0, caret)} ${text.slice(caret)}`) {
    if (before.end === caret + 1 && caret > 0) {
      text = text.slice(0, caret - 1) + text.slice(caret);
      caret--;
    } else {
      text = text.slice(0, caret) + text.slice(caret + 1);
    }
  }
  const shown = formatIbanGroups(text);
  return withCaret(shown, caretAfter(shown, cleanIban(text.slice(0, caret)).length, ' '));
}
