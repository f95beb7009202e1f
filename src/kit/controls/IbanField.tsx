import { ShapedTextField, type ShapedTextFieldProps } from '#/kit/controls/ShapedTextField';
import { ibanInputFormatter } from '#/kit/text/iban';

/** Shown in groups of four; `cleanIban` takes the blanks out again. */
export function IbanField(field: Omit<ShapedTextFieldProps, 'shape' | 'multiline'>) {
  return (
    <ShapedTextField
      autoComplete="off"
      {...field}
      shape={ibanInputFormatter}
      slotProps={{
        ...field.slotProps,
        htmlInput: { autoCapitalize: 'characters', spellCheck: false, ...field.slotProps?.htmlInput },
      }}
    />
  );
}
