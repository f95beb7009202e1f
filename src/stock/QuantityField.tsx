import InputAdornment from '@mui/material/InputAdornment';
import TextField from '@mui/material/TextField';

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

/** As typed; `parseMoneyText` reads it. */
export function QuantityField({ unit, problem, hint, onChange, ...field }: QuantityFieldProps) {
  return (
    <TextField
      {...field}
      fullWidth
      autoComplete="off"
      error={Boolean(problem)}
      helperText={problem || hint}
      onChange={({ target }) => onChange(target.value)}
      slotProps={{
        htmlInput: { inputMode: 'decimal' },
        input: { endAdornment: <InputAdornment position="end">{unit}</InputAdornment> },
      }}
    />
  );
}
