import type { KeyboardEvent } from 'react';

// Lists for choosing keep their value in a field that nobody sees.
const textFields = ':is(input:not([type="checkbox"], [type="radio"]), textarea):enabled:not([aria-hidden])';

/**
 * For a form that is filled with the thumb: the keyboard's Enter leads to the field below. From the last one it
 * sends a form that has a button for it.
 */
export function goToNextField(event: KeyboardEvent<HTMLElement>) {
  const field = event.target;
  if (event.key !== 'Enter' || event.nativeEvent.isComposing || !(field instanceof HTMLInputElement)) return;
  const form = field.form!;
  const next = [...form.querySelectorAll<HTMLElement>(textFields)].find(
    (other) => field.compareDocumentPosition(other) === Node.DOCUMENT_POSITION_FOLLOWING,
  );
  if (!next && form.querySelector('[type="submit"]')) return;
  event.preventDefault();
  next?.focus();
}
