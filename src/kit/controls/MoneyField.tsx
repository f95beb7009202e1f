import InputAdornment from '@mui/material/InputAdornment';
import { ShapedTextField, type ShapedTextFieldProps } from '#/kit/controls/ShapedTextField';
import { warningStyleIf } from '#/kit/statusTone';
import { roundingHint } from '#/kit/text/money';
import { moneyInputFormatter } from '#/kit/text/moneyInput';
import type { Typed } from '#/kit/text/typing';

interface MoneyFieldProps extends Omit<ShapedTextFieldProps, 'shape' | 'multiline'> {
  /** Else a note says that kuruş are rounded. */
  keepsKurus?: boolean;
  /** For lists of prices: kuruş can't be typed at all. */
  isWhole?: boolean;
}

/** An amount, grouped while it is typed. `enteredAmount` reads it. */
export function MoneyField({ keepsKurus, isWhole, helperText, ...field }: MoneyFieldProps) {
  const rounding = helperText || keepsKurus ? null : roundingHint(field.value);
  return (
    <ShapedTextField
      autoComplete="off"
      {...field}
      helperText={helperText || rounding}
      shape={isWhole ? wholeLira : moneyInputFormatter}
      slotProps={{
        ...field.slotProps,
        input: { endAdornment: <InputAdornment position="end">₺</InputAdornment> },
        htmlInput: { inputMode: isWhole ? 'numeric' : 'decimal', ...field.slotProps?.htmlInput },
        // A wrong amount is told while the person still types.
        formHelperText: { style: warningStyleIf(rounding), role: field.error ? 'alert' : undefined },
      }}
    />
  );
}

function wholeLira(before: Typed, typed: Typed): Typed {
  const shown = moneyInputFormatter(before, typed);
  return shown.text.includes(',') ? before : shown;
}
