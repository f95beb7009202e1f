import InputAdornment from '@mui/material/InputAdornment';
import TextField from '@mui/material/TextField';

interface PercentFieldProps {
  label: string;
  placeholder?: string;
  value: string;
  onChange: (typed: string) => void;
  problem?: string;
}

export function PercentField({ problem, onChange, ...field }: PercentFieldProps) {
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
