/*
 * Draws one line of a stock count: the item's name, a badge for its state and the field for the
 * quantity found. It holds no state of its own. The text comes in from the parent, and each
 * keystroke and the leaving of the field go back out through callbacks, so the field shows new
 * text when the parent renders it again with that text.
 */
import InputAdornment from '@mui/material/InputAdornment';
import TextField from '@mui/material/TextField';
import type { KeyedCountLine } from '#/model/stockCount';
import styles from './CountLineRow.module.css';

interface CountLineRowProps {
  line: KeyedCountLine;
  /**
   * Wins over isCounted: a line to be counted again keeps its "Yeniden say" badge even after it
   * has a number.
   */
  isAgain: boolean;
  isCounted: boolean;
  isLast: boolean;
  isUnreadable: boolean;
  text: string;
  onTyped: (text: string) => void;
  onLeft: () => void;
}

export function CountLineRow(row: CountLineRowProps) {
  const { ad, birim } = row.line;
  // A blank unit becomes "", and then no adornment is drawn at all.
  const unit = birim.trim();
  return (
    <div className={styles.row}>
      <span className={styles.texts}>
        <span className={styles.name}>{ad}</span>
        {row.isAgain ? (
          <span className={styles.again}>Yeniden say</span>
        ) : (
          row.isCounted && <span className={styles.counted}>Sayıldı</span>
        )}
      </span>
      <TextField
        className={styles.quantity}
        label="Sayılan"
        autoComplete="off"
        value={row.text}
        error={row.isUnreadable}
        onChange={({ target }) => row.onTyped(target.value)}
        onBlur={row.onLeft}
        slotProps={{
          htmlInput: {
            'aria-label': `${ad}: sayılan`,
            inputMode: 'decimal',
            enterKeyHint: row.isLast ? 'done' : 'next',
          },
          input: unit ? { endAdornment: <InputAdornment position="end">{unit}</InputAdornment> } : undefined,
        }}
      />
    </div>
  );
}
