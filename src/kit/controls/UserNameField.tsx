import { ShapedTextField } from '#/kit/controls/ShapedTextField';
import { normalizeWhileTyping, type Typed } from '#/kit/text/typing';
import { normalizeUserName } from '#/model/userName';

interface UserNameFieldProps {
  value: string;
  onChanged: (userName: string) => void;
  errorText?: string;
  guidanceText?: string;
  /** What the keyboard's key for going on says. */
  enterKeyHint?: 'done' | 'next';
  autoFocus?: boolean;
}

/** For opening a sign-in; shows at once how the name will be kept. */
export function UserNameField({
  value,
  onChanged,
  errorText,
  guidanceText,
  enterKeyHint = 'next',
  autoFocus,
}: UserNameFieldProps) {
  return (
    <ShapedTextField
      label="Kullanıcı adı (isteğe bağlı)"
      fullWidth
      autoComplete="off"
      autoFocus={autoFocus}
      value={value}
      onChange={onChanged}
      shape={userNameInputFormatter}
      error={Boolean(errorText)}
      helperText={errorText || guidanceText}
      slotProps={{
        htmlInput: { autoCapitalize: 'none', autoCorrect: 'off', spellCheck: false, enterKeyHint },
      }}
    />
  );
}

const userNameInputFormatter = (_before: Typed, typed: Typed) =>
  normalizeWhileTyping(typed, normalizeUserName);
