import IconButton from '@mui/material/IconButton';
import InputAdornment from '@mui/material/InputAdornment';
import TextField, { type TextFieldProps } from '@mui/material/TextField';
import IconVisibility from '~icons/ic/outline-visibility';
import IconVisibilityOff from '~icons/ic/outline-visibility-off';

interface PasswordFieldProps extends Pick<TextFieldProps, 'label' | 'helperText' | 'autoFocus' | 'inputRef'> {
  value: string;
  onChange: (value: string) => void;
  autoComplete: 'current-password' | 'new-password' | 'off';
  hidden: boolean;
  onToggle: () => void;
  toggleLabel: string;
}

export function PasswordField(password: PasswordFieldProps) {
  const { onChange, autoComplete, hidden, onToggle, toggleLabel, ...field } = password;
  return (
    <TextField
      {...field}
      fullWidth
      type={hidden ? 'password' : 'text'}
      onChange={(event) => onChange(event.target.value)}
      slotProps={{
        htmlInput: { autoComplete, autoCapitalize: 'none', spellCheck: false },
        input: {
          endAdornment: (
            <InputAdornment position="end">
              <IconButton aria-label={toggleLabel} title={toggleLabel} onClick={onToggle} edge="end">
                {hidden ? <IconVisibility /> : <IconVisibilityOff />}
              </IconButton>
            </InputAdornment>
          ),
        },
      }}
    />
  );
}
