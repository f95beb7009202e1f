import InputAdornment from '@mui/material/InputAdornment';
import TextField from '@mui/material/TextField';
import { typedQuantity } from '#/kit/text/typedQuantity';

interface QuantityFieldProps {
  label: string;
  unit: string;
  value: string;
  onChange: (typed: string) => void;
  /** Stands red below the field. */
  problem?: string | null;
  hint?: string | undefined;
  disabled?: boolean;
  autoFocus?: boolean;
}

/** As typed; `typedQuantity` reads it. */
export function QuantityField({ unit, problem, hint, onChange, ...field }: QuantityFieldProps) {
  const isUnreadable = typedQuantity(field.value) === undefined;
  const wrong = problem || (isUnreadable && 'Sayıyla yaz.');
  return (
    <TextField
      {...field}
      fullWidth
      autoComplete="off"
      error={Boolean(wrong)}
      helperText={wrong || hint}
      onChange={({ target }) => onChange(target.value)}
      slotProps={{
        htmlInput: { inputMode: 'decimal' },
        input: { endAdornment: <InputAdornment position="end">{unit}</InputAdornment> },
      }}
    />
  );
}
