import InputAdornment from '@mui/material/InputAdornment';
import TextField, { type TextFieldProps } from '@mui/material/TextField';
import { IconAction } from '#/kit/controls/IconAction';
import { randomCode8 } from '#/model/randomCode';
import IconRefresh from '~icons/ic/round-refresh';

interface NewPasswordFieldProps extends Pick<TextFieldProps, 'disabled' | 'error' | 'helperText'> {
  label: string;
  value: string;
  onChanged: (password: string) => void;
}

/** In clear letters: it is made for somebody else, who is told it. */
export function NewPasswordField({ onChanged, ...field }: NewPasswordFieldProps) {
  return (
    <TextField
      {...field}
      fullWidth
      autoComplete="off"
      onChange={({ target }) => onChanged(target.value)}
      slotProps={{
        htmlInput: { autoCapitalize: 'none', autoCorrect: 'off', spellCheck: false },
        input: {
          endAdornment: !field.disabled && (
            <InputAdornment position="end">
              <IconAction
                label="Yeni şifre üret"
                icon={IconRefresh}
                onClick={() => onChanged(randomCode8())}
              />
            </InputAdornment>
          ),
        },
      }}
    />
  );
}
