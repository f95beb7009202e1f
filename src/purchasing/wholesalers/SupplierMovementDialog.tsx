/*
 * Asks for the amount, description and due date of one movement with a wholesaler and hands them
 * back through close. The fields live in local state until save turns the typed text into a
 * number; a refused amount keeps the dialog open with a message at the field. Nothing is stored
 * here: the caller adds the kind and the date. Which fields appear depends on tur.
 */
import Button from '@mui/material/Button';
import TextField from '@mui/material/TextField';
import { useState } from 'react';
import { useTrades } from '#/account/useTrades';
import { AmountField } from '#/kit/controls/AmountField';
import { OptionRow } from '#/kit/controls/OptionRow';
import { DialogColumn } from '#/kit/dialogs/DialogColumn';
import { FormDialog } from '#/kit/dialogs/FormDialog';
import { pickDate } from '#/kit/dialogs/pickDate';
import { addDays } from '#/kit/text/calendar';
import { formatDateLong } from '#/kit/text/dates';
import { enteredAmount } from '#/kit/text/money';
import { tradeExampleTexts } from '#/model/serviceCategories/lookups';
import { type SupplierMovement, supplierMovementLabel } from '#/model/supplierMovement';
import IconCalendar from '~icons/ic/outline-calendar-month';
import styles from './dialogFields.module.css';

type MovementForm = Pick<SupplierMovement, 'tutar' | 'aciklama' | 'vade'>;

interface SupplierMovementDialogProps {
  tur: SupplierMovement['tur'];
  /** What speaks against it. */
  warnings: readonly string[];
  /**
   * Called without a form on cancel, which the caller takes as a reason to write nothing.
   */
  close: (form?: MovementForm) => void;
}

export function SupplierMovementDialog({ tur, warnings, close }: SupplierMovementDialogProps) {
  const [typed, setTyped] = useState('');
  const [problem, setProblem] = useState<string>();
  const [aciklama, setAciklama] = useState('');
  const [vade, setVade] = useState<Date | null>(null);
  // Only 'alis' shows the switch for it, so it stays false for the other kinds.
  const [isReturn, setIsReturn] = useState(false);
  const { materials } = tradeExampleTexts(useTrades());

  function save() {
    const tutar = enteredAmount(typed);
    // The typed amount has to be above zero, so a negative one arises only from the return switch.
    // 250 with the switch on becomes tutar -250, and a due date chosen before the switch was
    // turned on is dropped, as its button is hidden by then.
    if (tutar <= 0) setProblem('Tutarı yaz.');
    else close(isReturn ? { tutar: -tutar, aciklama, vade: null } : { tutar, aciklama, vade });
  }

  async function chooseDueDate() {
    const today = new Date();
    // Offers today up to 365 days ahead and starts at 30: on 1 March it opens at 31 March.
    const chosen = await pickDate({ first: today, initial: addDays(today, 30), last: addDays(today, 365) });
    // Leaving the picker without a choice keeps the date chosen before.
    if (chosen) setVade(chosen);
  }

  return (
    <FormDialog
      title={supplierMovementLabel({ tur, tutar: 0 })}
      submitLabel="Kaydet"
      onSubmit={save}
      onCancel={() => close()}
    >
      <DialogColumn>
        {warnings.length > 0 && (
          <div className={styles.warning} role="alert">
            {warnings.map((warning) => (
              <span key={warning}>{warning}</span>
            ))}
          </div>
        )}
        <AmountField
          autoFocus
          label="Tutar"
          value={typed}
          problem={problem}
          onChange={(text) => {
            // The message goes at the first keystroke; save judges the new text again.
            setProblem(undefined);
            setTyped(text);
          }}
        />
        <TextField
          label={tur === 'pos' ? 'Müşteri (ör. Ayşe Demir)' : `Açıklama (ör. ${materials})`}
          autoComplete="off"
          value={aciklama}
          onChange={({ target }) => setAciklama(target.value)}
          slotProps={{ htmlInput: { autoCapitalize: 'sentences' } }}
        />
        {tur === 'alis' && (
          <OptionRow
            kind="switch"
            label="İade ya da gelmeyen mal"
            detail="Borcu azaltır; kasadan para çıkmaz."
            on={isReturn}
            onChanged={setIsReturn}
          />
        )}
        {tur === 'alis' && !isReturn && (
          <Button className={styles.day} startIcon={<IconCalendar />} onClick={chooseDueDate}>
            {vade ? `Vade ${formatDateLong(vade)}` : 'Vade tarihi ekle (isteğe bağlı)'}
          </Button>
        )}
      </DialogColumn>
    </FormDialog>
  );
}
