import TextField from '@mui/material/TextField';
import { ListRow } from '#/kit/views/ListRow';
import { rankProfessionTemplates } from '#/model/serviceCategories/professionMatch';
import styles from './ProfessionNameField.module.css';

interface ProfessionNameFieldProps {
  value: string;
  onChanged: (name: string) => void;
}

/** Free text; the known trades are only offered. */
export function ProfessionNameField({ value, onChanged }: ProfessionNameFieldProps) {
  const suggestions = professionNameSuggestions(value);
  return (
    <div>
      <TextField
        label="Meslek"
        placeholder="Örn. su tesisatı, klima, kombi"
        fullWidth
        autoComplete="off"
        value={value}
        onChange={({ target }) => onChanged(target.value)}
        slotProps={{ htmlInput: { autoCapitalize: 'sentences', enterKeyHint: 'next' } }}
      />
      {suggestions.length > 0 && (
        <div className={styles.panel}>
          {suggestions.map((name) => (
            <ListRow key={name} title={name} onTap={() => onChanged(name)} />
          ))}
        </div>
      )}
    </div>
  );
}

/** None once a trade has been chosen. */
export function professionNameSuggestions(typed: string): string[] {
  if (!typed.trim()) return [];
  const names = rankProfessionTemplates(typed)
    .slice(0, 8)
    .map(({ name }) => name);
  return names.includes(typed.trim()) ? [] : names;
}
