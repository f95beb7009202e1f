import InputAdornment from '@mui/material/InputAdornment';
import { ShapedTextField, type ShapedTextFieldProps } from '#/kit/controls/ShapedTextField';
import { warningStyleIf } from '#/kit/statusTone';
import { roundingHint } from '#/kit/text/money';
import { moneyInputFormatter } from '#/kit/text/moneyInput';
import { normalizeWhileTyping, type Typed } from '#/kit/text/typing';

interface MoneyFieldProps extends Omit<ShapedTextFieldProps, 'shape' | 'multiline'> {
  /** For the price of a unit, which invoices print as "211,8644": it stays as it is typed. */
  keepsKurus?: boolean;
}

/** An amount, grouped while it is typed; a note says that kuruş are rounded. `enteredAmount` reads it. */
export function MoneyField({ keepsKurus, helperText, ...field }: MoneyFieldProps) {
  const rounding = helperText || keepsKurus ? null : roundingHint(field.value);
  return (
    <ShapedTextField
      autoComplete="off"
      {...field}
      helperText={helperText || rounding}
      shape={keepsKurus ? asTyped : moneyInputFormatter}
      slotProps={{
        ...field.slotProps,
        input: { endAdornment: <InputAdornment position="end">₺</InputAdornment> },
        htmlInput: { inputMode: 'decimal', ...field.slotProps?.htmlInput },
        // A wrong amount is told while the person still types.
        formHelperText: { style: warningStyleIf(rounding), role: field.error ? 'alert' : undefined },
      }}
    />
  );
}

const asTyped = (_: Typed, typed: Typed) =>
  normalizeWhileTyping(typed, (text) => text.replace(/[^\d.,]/g, ''));
