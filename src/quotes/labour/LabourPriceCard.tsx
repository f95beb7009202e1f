import IconButton from '@mui/material/IconButton';
import InputAdornment from '@mui/material/InputAdornment';
import MenuItem from '@mui/material/MenuItem';
import TextField from '@mui/material/TextField';
import Tooltip from '@mui/material/Tooltip';
import { MoneyField } from '#/kit/controls/MoneyField';
import { unitsWith } from '#/quotes/labour/labourChoice';
import type { LabourPriceRow } from '#/quotes/labour/labourPriceRow';
import IconRemove from '~icons/ic/round-close';
import styles from './LabourPriceCard.module.css';

interface LabourPriceCardProps {
  row: LabourPriceRow;
  onChanged: (changes: Partial<LabourPriceRow>) => void;
  onRemove: () => void;
}

const lira = { input: { endAdornment: <InputAdornment position="end">₺</InputAdornment> } };

export function LabourPriceCard({ row, onChanged, onRemove }: LabourPriceCardProps) {
  return (
    <fieldset className={styles.card} aria-label={row.ad || 'Yeni kalem'}>
      <div className={styles.name}>
        <TextField
          fullWidth
          label="İşçilik"
          placeholder="Ör. Kombi montajı"
          autoComplete="off"
          value={row.ad}
          onChange={({ target }) => onChanged({ ad: target.value })}
          slotProps={{ htmlInput: { autoCapitalize: 'sentences' } }}
        />
        <Tooltip title="Kalemi sil">
          <IconButton onClick={onRemove}>
            <IconRemove />
          </IconButton>
        </Tooltip>
      </div>
      <div className={styles.amounts}>
        <TextField
          select
          label="Birim"
          value={row.birim}
          onChange={({ target }) => onChanged({ birim: target.value })}
        >
          {unitsWith(row.birim).map((unit) => (
            <MenuItem key={unit} value={unit}>
              {unit}
            </MenuItem>
          ))}
        </TextField>
        <MoneyField
          label="Müşteriye"
          value={row.fiyat}
          onChange={(fiyat) => onChanged({ fiyat })}
          slotProps={lira}
        />
        <MoneyField
          label="Ustaya"
          value={row.hakedis}
          onChange={(hakedis) => onChanged({ hakedis })}
          slotProps={lira}
        />
      </div>
    </fieldset>
  );
}
