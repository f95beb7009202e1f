import type { KeyboardEvent } from 'react';

/**
 * For a form that is filled with the thumb: the keyboard's Enter leads to the field below. From the last one it
 * sends a form that has a button for it.
 */
export function goToNextField(event: KeyboardEvent<HTMLElement>) {
  const field = event.target;
  if (event.key !== 'Enter' || event.nativeEvent.isComposing || !(field instanceof HTMLInputElement)) return;
  const form = field.form!;
  const fields = [...form.querySelectorAll<HTMLElement>('input:enabled, textarea:not([aria-hidden])')];
  const next = fields[fields.indexOf(field) + 1];
  if (!next && form.querySelector('[type="submit"]')) return;
  event.preventDefault();
  next?.focus();
}
