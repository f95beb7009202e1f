import Button from '@mui/material/Button';
import TextField from '@mui/material/TextField';
import { MoneyField } from '#/kit/controls/MoneyField';
import { SheetFrame } from '#/kit/dialogs/DialogFrame';
import { enteredAmount, formatLira } from '#/kit/text/money';
import { type LabourLine, labourLineAmount } from '#/model/labourLine';
import { LabourUnitField } from '#/quotes/labour/LabourUnitField';
import { type LabourFields, manualLabourLine, pickedLabourQuantity } from '#/quotes/labour/labourChoice';
import styles from './labourSheet.module.css';

interface ManualLabourStepProps {
  fields: LabourFields;
  onChanged: (changes: Partial<LabourFields>) => void;
  warnsOfApproval: boolean;
  confirmLabel: string;
  onBackToList: (() => void) | undefined;
  onConfirm: (line: LabourLine) => void;
}

export function ManualLabourStep(step: ManualLabourStepProps) {
  const { fields, onChanged, warnsOfApproval, confirmLabel, onBackToList, onConfirm } = step;
  const adet = pickedLabourQuantity(fields.adet);
  const birimFiyat = enteredAmount(fields.birimFiyat);
  const line = manualLabourLine(fields);
  return (
    <SheetFrame
      title="İşçiliği elle yaz"
      onSubmit={() => line && onConfirm(line)}
      actions={
        <>
          {onBackToList && <Button onClick={onBackToList}>Listeden seç</Button>}
          <Button type="submit" variant="contained" disabled={!line}>
            {confirmLabel}
          </Button>
        </>
      }
    >
      <div className={styles.step}>
        {warnsOfApproval && (
          <p className={styles.warning}>
            Elle fiyat yazılan teklif, tutarı onay sınırının altında olsa da patron ya da müdür onayına gider.
          </p>
        )}
        <TextField
          label="İşçilik"
          placeholder="Ör. Kombi montajı"
          autoFocus={!fields.ad.trim()}
          autoComplete="off"
          value={fields.ad}
          onChange={({ target }) => onChanged({ ad: target.value })}
          slotProps={{ htmlInput: { autoCapitalize: 'sentences' } }}
        />
        <div className={styles.fields}>
          <TextField
            label="Adet"
            autoComplete="off"
            value={fields.adet}
            onFocus={({ target }) => target.select()}
            onChange={({ target }) => onChanged({ adet: target.value })}
            error={adet === null}
            helperText={adet === null && 'Sayı yaz'}
            slotProps={{ htmlInput: { inputMode: 'decimal' } }}
          />
          <LabourUnitField value={fields.birim} onChange={(birim) => onChanged({ birim })} />
          <MoneyField
            label="Birim fiyatı"
            value={fields.birimFiyat}
            onChange={(birimFiyat) => onChanged({ birimFiyat })}
          />
        </div>
        {adet !== null && birimFiyat > 0 && (
          <p className={styles.amount}>Tutar: {formatLira(labourLineAmount({ adet, birimFiyat }))}</p>
        )}
      </div>
    </SheetFrame>
  );
}
