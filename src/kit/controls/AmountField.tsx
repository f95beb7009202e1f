import { MoneyField } from '#/kit/controls/MoneyField';

interface AmountFieldProps {
  label: string;
  value: string;
  onChange: (typed: string) => void;
  /** Stands red below the field until something else is typed. */
  problem?: string | undefined;
  hint?: string | undefined;
  placeholder?: string | undefined;
  autoFocus?: boolean;
  disabled?: boolean;
}

/** Whole lira. */
export function AmountField({ problem, hint, ...field }: AmountFieldProps) {
  return (
    <MoneyField
      {...field}
      fullWidth
      error={problem !== undefined}
      helperText={problem ?? hint}
      slotProps={{ htmlInput: { inputMode: 'numeric' } }}
    />
  );
}
