/*
 * Draws the fields for price type, tax office, tax number and company e-mail. It holds no state of
 * its own: each control shows what is in "values" and reports a change through "edit", and the
 * messages under the fields come from the parent. The business record is read just for the note
 * under the price choice, which compares the choice on screen with the stored one.
 */
import TextField from '@mui/material/TextField';
import ToggleButton from '@mui/material/ToggleButton';
import ToggleButtonGroup from '@mui/material/ToggleButtonGroup';
import { useBusiness } from '#/account/appState';
import { type DocumentSettings, vatNoteText } from '#/settings/documentTexts/documentSettings';
import styles from './sections.module.css';

interface PricesAndTaxSectionProps {
  /**
   * As typed, spaces included; cleaning happens when the changes are collected for saving. The tax
   * number field takes 13 characters, enough for 11 digits and two spaces.
   */
  values: DocumentSettings;
  /**
   * Takes just the fields that change; each control here passes a single one.
   */
  edit: (changes: Partial<DocumentSettings>) => void;
  /**
   * A missing entry means the field is fine, as the fields test for undefined. The parent passes
   * an empty object until the first attempt to save. Without a problem the e-mail field shows its
   * usual hint in the same place.
   */
  problems: { taxNumber?: string; email?: string };
}

/**
 * The price choice can be taken back: tapping the selected button again makes the exclusive group
 * give null, which is kept as ''. The other way round, '' is handed to the group as null, so that
 * neither button is selected.
 */
export function PricesAndTaxSection({ values, edit, problems }: PricesAndTaxSectionProps) {
  // The stored record, not the typed values: the note has to know what the prices meant before
  // this edit.
  const business = useBusiness();
  return (
    <div className={styles.section}>
      <div>
        <h3 className={styles.label}>Fiyatlarım</h3>
        <ToggleButtonGroup
          exclusive
          fullWidth
          className={styles.choice}
          aria-label="Fiyatlarım"
          value={values.fiyatKdv || null}
          onChange={(_, choice: 'dahil' | 'haric' | null) => edit({ fiyatKdv: choice ?? '' })}
        >
          <ToggleButton value="dahil">KDV dahil</ToggleButton>
          <ToggleButton value="haric">KDV hariç</ToggleButton>
        </ToggleButtonGroup>
        <p className={styles.hint}>{vatNoteText(values.fiyatKdv, business)}</p>
      </div>
      <div>
        <div className={styles.pair}>
          <TextField
            label="Vergi dairesi"
            value={values.vergiDairesi}
            onChange={(event) => edit({ vergiDairesi: event.target.value })}
            slotProps={{ htmlInput: { maxLength: 60, autoCapitalize: 'words', autoComplete: 'off' } }}
          />
          <TextField
            label="Vergi no"
            value={values.vergiNo}
            onChange={(event) => edit({ vergiNo: event.target.value })}
            error={problems.taxNumber !== undefined}
            helperText={problems.taxNumber}
            slotProps={{ htmlInput: { maxLength: 13, inputMode: 'numeric', autoComplete: 'off' } }}
          />
        </div>
        <p className={styles.fieldHint}>Belgelerin başlığında ve mali müşavir dökümünde yazar.</p>
      </div>
      <TextField
        label="Firma e-postası (isteğe bağlı)"
        type="email"
        value={values.firmaEposta}
        onChange={(event) => edit({ firmaEposta: event.target.value })}
        error={problems.email !== undefined}
        helperText={problems.email ?? 'Evde satış sözleşmesinde ve cayma formunda yazar.'}
        slotProps={{ htmlInput: { autoComplete: 'email' } }}
      />
    </div>
  );
}
