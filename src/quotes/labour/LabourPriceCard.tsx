import IconButton from '@mui/material/IconButton';
import TextField from '@mui/material/TextField';
import Tooltip from '@mui/material/Tooltip';
import { memo } from 'react';
import { MoneyField } from '#/kit/controls/MoneyField';
import { LabourUnitField } from '#/quotes/labour/LabourUnitField';
import type { LabourPriceRow } from '#/quotes/labour/labourPriceRow';
import IconRemove from '~icons/ic/round-close';
import styles from './LabourPriceCard.module.css';

interface LabourPriceCardProps {
  row: LabourPriceRow;
  /** Without a changed row it goes. */
  onChanged: (row: LabourPriceRow, changed?: LabourPriceRow) => void;
}

/** There is no room for label and sign side by side. */
const raisedLabel = { inputLabel: { shrink: true } };

/** A long list has hundreds of fields: only the card in which somebody types is drawn again. */
export const LabourPriceCard = memo(function LabourPriceCard({ row, onChanged }: LabourPriceCardProps) {
  const change = (changes: Partial<LabourPriceRow>) => onChanged(row, { ...row, ...changes });
  return (
    <fieldset className={styles.card} aria-label={row.ad || 'Yeni kalem'}>
      <div className={styles.name}>
        <TextField
          fullWidth
          label="İşçilik"
          placeholder="Ör. Kombi montajı"
          autoComplete="off"
          value={row.ad}
          onChange={({ target }) => change({ ad: target.value })}
          slotProps={{ htmlInput: { autoCapitalize: 'sentences' } }}
        />
        <Tooltip title="Kalemi sil">
          <IconButton onClick={() => onChanged(row)}>
            <IconRemove />
          </IconButton>
        </Tooltip>
      </div>
      <div className={styles.amounts}>
        <LabourUnitField value={row.birim} onChange={(birim) => change({ birim })} />
        <MoneyField
          label="Müşteriye"
          value={row.fiyat}
          onChange={(fiyat) => change({ fiyat })}
          slotProps={raisedLabel}
        />
        <MoneyField
          label="Ustaya"
          value={row.hakedis}
          onChange={(hakedis) => change({ hakedis })}
          slotProps={raisedLabel}
        />
      </div>
    </fieldset>
  );
});
