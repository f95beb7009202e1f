import InputAdornment from '@mui/material/InputAdornment';
import { ShapedTextField, type ShapedTextFieldProps } from '#/kit/controls/ShapedTextField';
import { warningStyleIf } from '#/kit/statusTone';
import { roundingHint } from '#/kit/text/money';
import { moneyInputFormatter } from '#/kit/text/moneyInput';

interface MoneyFieldProps extends Omit<ShapedTextFieldProps, 'shape' | 'multiline'> {
  /** Else a note says that kuruş are rounded. */
  keepsKurus?: boolean;
}

/** An amount, grouped while it is typed. `enteredAmount` reads it. */
export function MoneyField({ keepsKurus, helperText, ...field }: MoneyFieldProps) {
  const rounding = helperText || keepsKurus ? null : roundingHint(field.value);
  return (
    <ShapedTextField
      autoComplete="off"
      {...field}
      helperText={helperText || rounding}
      shape={moneyInputFormatter}
      slotProps={{
        ...field.slotProps,
        input: { endAdornment: <InputAdornment position="end">₺</InputAdornment> },
        htmlInput: { inputMode: 'decimal', ...field.slotProps?.htmlInput },
        formHelperText: { style: warningStyleIf(rounding) },
      }}
    />
  );
}
