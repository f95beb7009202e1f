import Chip from '@mui/material/Chip';
import styles from './Suggestions.module.css';

interface SuggestionsProps {
  label: string;
  texts: readonly string[];
  onChosen: (text: string) => void;
}

/** Below a text field: a tap writes the text into it. */
export function Suggestions({ label, texts, onChosen }: SuggestionsProps) {
  if (texts.length === 0) return null;
  return (
    <fieldset className={styles.row} aria-label={label}>
      {texts.map((text) => (
        <Chip key={text} label={text} onClick={() => onChosen(text)} />
      ))}
    </fieldset>
  );
}
