import type { KeyboardEvent } from 'react';

/** For a form that is filled with the thumb: the keyboard's Enter leads to the field below. */
export function goToNextField(event: KeyboardEvent<HTMLElement>) {
  const field = event.target;
  if (event.key !== 'Enter' || event.nativeEvent.isComposing || !(field instanceof HTMLInputElement)) return;
  event.preventDefault();
  const fields = [...event.currentTarget.querySelectorAll<HTMLElement>('input, textarea:not([aria-hidden])')];
  fields[fields.indexOf(field) + 1]?.focus();
}
