import TextField, { type TextFieldProps } from '@mui/material/TextField';
import { type ChangeEvent, useCallback, useRef } from 'react';
import type { Typed } from '#/kit/text/typing';

export interface ShapedTextFieldProps
  extends Omit<TextFieldProps, 'value' | 'onChange' | 'type' | 'inputRef'> {
  value: string;
  onChange: (text: string) => void;
  /** From the text before and after an edit to what the field shows. */
  shape: (before: Typed, typed: Typed) => Typed;
}

/** A text field that puts what is typed into form at once, with the caret where the person left it. */
export function ShapedTextField({ value, onChange, shape, ...field }: ShapedTextFieldProps) {
  const before = useRef<Typed>({ text: value, start: -1, end: -1 });

  // Android's keyboards report no usable key events, and React's own "before input" misses deletions.
  const watchEdits = useCallback((input: HTMLInputElement | null) => {
    if (!input) return;
    const remember = () => {
      before.current = typedIn(input);
    };
    const rememberUnlessComposing = (event: InputEvent) => {
      if (!event.isComposing) remember();
    };
    input.addEventListener('beforeinput', rememberUnlessComposing);
    input.addEventListener('compositionstart', remember);
    return () => {
      input.removeEventListener('beforeinput', rememberUnlessComposing);
      input.removeEventListener('compositionstart', remember);
    };
  }, []);

  function shapeTyped(input: HTMLInputElement) {
    const shown = shape(before.current, typedIn(input));
    if (shown.text !== input.value) {
      // Set here and not by React, which would send the caret to the end.
      input.value = shown.text;
      input.setSelectionRange(shown.start, shown.end);
    }
    if (shown.text !== value) onChange(shown.text);
  }

  function takeInput({ target, nativeEvent }: ChangeEvent<HTMLInputElement>) {
    // While the keyboard still underlines what it wrote, a change would make it write the same again.
    if ((nativeEvent as InputEvent).isComposing) onChange(target.value);
    else shapeTyped(target);
  }

  return (
    <TextField
      {...field}
      value={value}
      inputRef={watchEdits}
      onChange={takeInput}
      onCompositionEnd={({ target }) => shapeTyped(target as HTMLInputElement)}
    />
  );
}

const typedIn = (input: HTMLInputElement): Typed => ({
  text: input.value,
  start: input.selectionStart ?? -1,
  end: input.selectionEnd ?? -1,
});
