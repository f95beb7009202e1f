import InputAdornment from '@mui/material/InputAdornment';
import TextField from '@mui/material/TextField';
import { showSnackMessage } from '#/kit/dialogs/showSnackMessage';
import { toLowerCaseTr } from '#/kit/text/turkish';
import { typedQuantity, unreadableQuantity } from '#/kit/text/typedQuantity';
import type { MaterialLine } from '#/model/materialLine';
import styles from './CountedLines.module.css';

interface CountedLinesProps {
  lines: readonly MaterialLine[];
  /** Over each field: "Gelen". */
  label: string;
  /** Below the name: what somebody else has counted. */
  detailOf: (line: MaterialLine) => string;
  /** By line. */
  typed: readonly string[];
  onTyped: (typed: string[]) => void;
}

/** False, and says which, while a line can't be read. */
export function areReadable(lines: readonly MaterialLine[], typed: readonly string[]): boolean {
  const unreadable = unreadableQuantity(
    lines.map(({ ad }, index) => ({ name: ad, typed: typed[index] ?? '' })),
  );
  if (unreadable) showSnackMessage(unreadable);
  return !unreadable;
}

/** Material that changes hands, each line with a field for how much of it there really is. */
export const CountedLines = ({ lines, label, detailOf, typed, onTyped }: CountedLinesProps) =>
  lines.map((line, row) => (
    <div key={`${line.stokId ?? line.ad} ${row}`} className={styles.line}>
      <span>
        {line.ad}
        <small>{detailOf(line)}</small>
      </span>
      <TextField
        size="small"
        label={label}
        value={typed[row]}
        autoComplete="off"
        error={typedQuantity(typed[row] ?? '') === undefined}
        onChange={({ target }) => onTyped(typed.with(row, target.value))}
        slotProps={{
          htmlInput: { inputMode: 'decimal', 'aria-label': `${line.ad}: ${toLowerCaseTr(label)}` },
          input: line.birim
            ? { endAdornment: <InputAdornment position="end">{line.birim}</InputAdornment> }
            : undefined,
        }}
      />
    </div>
  ));
