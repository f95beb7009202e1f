/*
 * Draws one line of material with a field for the quantity used and a remark on what was typed. It
 * neither parses nor checks the text: the caller gives the outcome in `check` and gets each
 * keystroke back.
 */
import InputAdornment from '@mui/material/InputAdornment';
import TextField from '@mui/material/TextField';
import { type ReactNode, useId } from 'react';
import type { MissingPart } from '#/field/finish/finishState';
import type { CheckedQuantity } from '#/field/finish/usedMaterial';
import type { MaterialLine } from '#/model/materialLine';
import styles from './sections.module.css';

interface QuantityRowProps {
  line: MaterialLine;
  /** How much there is. */
  detail: string;
  /**
   * Kept as text, so a half-typed number such as "1," can stand in the field.
   */
  typed: string;
  check: CheckedQuantity;
  onType: (typed: string) => void;
  /** A button under the row. */
  action?: ReactNode;
}

/** Material, and how much of it was used. */
export function QuantityRow({ line, detail, typed, check, onType, action }: QuantityRowProps) {
  // Ties the remark to the field for screen readers; an id of its own is needed, since many rows
  // share a page.
  const remarkId = useId();
  // An error hides the note. Only an error marks the row as `miktar`, where JobFinishScreen jumps
  // when quantities are wanted; a note alone blocks nothing here.
  const remark = check.error ?? check.note;
  const missing: MissingPart | undefined = check.error ? 'miktar' : undefined;
  return (
    <div className={styles.row} data-missing={missing}>
      <span className={styles.texts}>
        <b>{line.ad}</b>
        <span>{detail}</span>
      </span>
      <TextField
        className={styles.quantity}
        size="small"
        label="Kullanılan"
        value={typed}
        error={check.error !== undefined}
        onChange={({ target }) => onType(target.value)}
        slotProps={{
          htmlInput: {
            inputMode: 'decimal',
            autoComplete: 'off',
            'aria-label': `${line.ad}: kullanılan`,
            'aria-describedby': remark && remarkId,
          },
          input: line.birim
            ? { endAdornment: <InputAdornment position="end">{line.birim}</InputAdornment> }
            : undefined,
        }}
      />
      {remark && (
        <span id={remarkId} className={check.error ? styles.error : styles.hint}>
          {remark}
        </span>
      )}
      {action}
    </div>
  );
}
