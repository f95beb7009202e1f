import InputAdornment from '@mui/material/InputAdornment';
import TextField from '@mui/material/TextField';
import { FieldButton } from '#/kit/controls/FieldButton';
import IconClear from '~icons/ic/round-close';
import IconSearch from '~icons/ic/round-search';
import styles from './CustomerSearchField.module.css';

interface CustomerSearchFieldProps {
  value: string;
  onChanged: (text: string) => void;
  resultCount: number | undefined;
}

export function CustomerSearchField({ value, onChanged, resultCount }: CustomerSearchFieldProps) {
  return (
    <search>
      <TextField
        fullWidth
        autoComplete="off"
        placeholder="Ad, telefon ya da adres ara"
        value={value}
        onChange={({ target }) => onChanged(target.value)}
        slotProps={{
          htmlInput: { 'aria-label': 'Müşteri ara', enterKeyHint: 'search', spellCheck: false },
          input: {
            startAdornment: (
              <InputAdornment position="start">
                <IconSearch />
              </InputAdornment>
            ),
            endAdornment: value && (
              <InputAdornment position="end">
                <FieldButton label="Temizle" icon={IconClear} onClick={() => onChanged('')} />
              </InputAdornment>
            ),
          },
        }}
      />
      {value && resultCount !== undefined && (
        <p className={styles.count} role="status">
          {resultCount} sonuç
        </p>
      )}
    </search>
  );
}
