import InputAdornment from '@mui/material/InputAdornment';
import TextField from '@mui/material/TextField';
import { useRef } from 'react';
import { IconAction } from '#/kit/controls/IconAction';
import IconClear from '~icons/ic/round-close';
import IconSearch from '~icons/ic/round-search';
import styles from './SearchField.module.css';

interface SearchFieldProps {
  /** For a screen reader: "Müşteri ara". */
  label: string;
  placeholder: string;
  value: string;
  onChanged: (text: string) => void;
  autoFocus?: boolean;
  /** The ids of the list that is walked through with the arrow keys, and of its marked entry. */
  marks?: { list: string; entry: string } | undefined;
  /** For what is found by its number. */
  isNumeric?: boolean;
}

/** Above a list that follows what is typed. */
export function SearchField(field: SearchFieldProps) {
  const { label, placeholder, value, onChanged, autoFocus, marks, isNumeric } = field;
  const input = useRef<HTMLInputElement>(null);

  function clear() {
    onChanged('');
    input.current?.focus();
  }

  return (
    <TextField
      className={styles.field}
      fullWidth
      autoComplete="off"
      autoFocus={autoFocus}
      inputRef={input}
      placeholder={placeholder}
      value={value}
      onChange={({ target }) => onChanged(target.value)}
      slotProps={{
        htmlInput: {
          'aria-label': label,
          role: 'searchbox',
          'aria-controls': marks?.list,
          'aria-activedescendant': marks?.entry,
          enterKeyHint: 'search',
          inputMode: isNumeric ? 'numeric' : undefined,
          spellCheck: false,
        },
        input: {
          startAdornment: (
            <InputAdornment position="start">
              <IconSearch className={styles.icon} />
            </InputAdornment>
          ),
          endAdornment: (
            // Always there, so that the first letter has less to draw.
            <InputAdornment position="end" className={value ? styles.end : styles.hidden}>
              <IconAction label="Temizle" icon={IconClear} onClick={clear} />
            </InputAdornment>
          ),
        },
      }}
    />
  );
}
