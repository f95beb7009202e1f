import IconButton from '@mui/material/IconButton';
import TextField from '@mui/material/TextField';
import Tooltip from '@mui/material/Tooltip';
import { MoneyField } from '#/kit/controls/MoneyField';
import { type PriceRow, priceRowProblems } from '#/quotes/prices/priceRows';
import IconRemove from '~icons/ic/round-close';
import styles from './PriceRowFields.module.css';

interface PriceRowFieldsProps {
  row: PriceRow;
  showsProblems: boolean;
  onChanged: (changes: Partial<PriceRow>) => void;
  onRemoved: () => void;
}

export function PriceRowFields({ row, showsProblems, onChanged, onRemoved }: PriceRowFieldsProps) {
  const problems = showsProblems ? priceRowProblems(row) : {};
  return (
    <fieldset className={styles.row} aria-label={row.ad || 'Yeni satır'}>
      <TextField
        className={styles.name}
        label="Hizmet"
        autoComplete="off"
        value={row.ad}
        onChange={({ target }) => onChanged({ ad: target.value })}
        error={Boolean(problems.ad)}
        helperText={problems.ad}
        slotProps={{ htmlInput: { autoCapitalize: 'sentences' } }}
      />
      <TextField
        className={styles.unit}
        label="Birim"
        autoComplete="off"
        value={row.birim}
        onChange={({ target }) => onChanged({ birim: target.value })}
        slotProps={{ htmlInput: { autoCapitalize: 'off' } }}
      />
      <MoneyField
        className={styles.price}
        label="Fiyat"
        value={row.fiyat}
        onChange={(fiyat) => onChanged({ fiyat })}
        error={Boolean(problems.fiyat)}
        helperText={problems.fiyat}
      />
      <Tooltip title="Satırı sil">
        <IconButton className={styles.remove} onClick={onRemoved}>
          <IconRemove />
        </IconButton>
      </Tooltip>
    </fieldset>
  );
}
