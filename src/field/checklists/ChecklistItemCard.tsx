import FormControlLabel from '@mui/material/FormControlLabel';
import Switch from '@mui/material/Switch';
import TextField from '@mui/material/TextField';
import ToggleButton from '@mui/material/ToggleButton';
import ToggleButtonGroup from '@mui/material/ToggleButtonGroup';
import type { ChecklistItemEntry } from '#/field/checklists/checklistEdits';
import { IconAction } from '#/kit/controls/IconAction';
import { checklistItemKinds } from '#/model/checklist';
import IconCheck from '~icons/ic/round-check';
import IconClose from '~icons/ic/round-close';
import styles from './ChecklistItemCard.module.css';

interface ChecklistItemCardProps {
  number: number;
  entry: ChecklistItemEntry;
  onChange: (changes: Partial<ChecklistItemEntry>) => void;
  onRemove: () => void;
}

export function ChecklistItemCard({ number, entry, onChange, onRemove }: ChecklistItemCardProps) {
  return (
    <div className={styles.card}>
      <div className={styles.line}>
        <TextField
          className={styles.title}
          label={`${number}. madde`}
          value={entry.baslik}
          onChange={(event) => onChange({ baslik: event.target.value })}
          slotProps={{ htmlInput: { autoCapitalize: 'sentences' } }}
        />
        <IconAction label="Kaldır" icon={IconClose} onClick={onRemove} />
      </div>
      <div className={styles.line}>
        <span aria-hidden>Tür:</span>
        <ToggleButtonGroup
          exclusive
          aria-label="Tür"
          value={entry.tur}
          onChange={(_, tur) => tur && onChange({ tur })}
        >
          {checklistItemKinds.map(({ key, label }) => (
            <ToggleButton key={key} value={key} className={styles.kind}>
              {key === entry.tur && <IconCheck aria-hidden />}
              {label}
            </ToggleButton>
          ))}
        </ToggleButtonGroup>
        <FormControlLabel
          className={styles.required}
          label="Zorunlu"
          labelPlacement="start"
          control={<Switch checked={entry.zorunlu} onChange={(_, zorunlu) => onChange({ zorunlu })} />}
        />
      </div>
      {entry.tur === 'olcum' && (
        <TextField
          className={styles.unit}
          label="Birim"
          value={entry.birim}
          onChange={(event) => onChange({ birim: event.target.value })}
          slotProps={{ htmlInput: { autoCapitalize: 'none' } }}
        />
      )}
    </div>
  );
}
