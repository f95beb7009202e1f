import InputAdornment from '@mui/material/InputAdornment';
import TextField from '@mui/material/TextField';
import { MoneyField } from '#/kit/controls/MoneyField';

interface LimitFieldProps {
  label: string;
  placeholder?: string;
  value: string;
  onChange: (typed: string) => void;
  problem?: string;
  autoFocus?: boolean;
}

export function LiraField({ problem, ...field }: LimitFieldProps) {
  return (
    <MoneyField
      {...field}
      error={problem !== undefined}
      helperText={problem}
      slotProps={{ htmlInput: { inputMode: 'numeric' } }}
    />
  );
}

export function PercentField({ problem, onChange, ...field }: LimitFieldProps) {
  return (
    <TextField
      {...field}
      onChange={(event) => onChange(event.target.value)}
      error={problem !== undefined}
      helperText={problem}
      slotProps={{
        htmlInput: { inputMode: 'numeric', autoComplete: 'off' },
        input: { startAdornment: <InputAdornment position="start">%</InputAdornment> },
      }}
    />
  );
}
