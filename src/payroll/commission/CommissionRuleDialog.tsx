/*
 * Lets the commission rule be edited in a dialog and saves what comes back. The dialog holds its
 * fields as typed text and turns them into a rule on submit, so half-typed numbers never reach the
 * settings. `editCommissionRule` waits for the dialog and does the writing; the dialog itself
 * stores nothing.
 */
import InputAdornment from '@mui/material/InputAdornment';
import TextField from '@mui/material/TextField';
import { useState } from 'react';
import { saveBusinessSettingsChange } from '#/account/saveBusinessSettings';
import { AmountField } from '#/kit/controls/AmountField';
import { SingleChoice } from '#/kit/controls/SingleChoice';
import { DialogColumn } from '#/kit/dialogs/DialogColumn';
import { FormDialog } from '#/kit/dialogs/FormDialog';
import { showSnackMessage } from '#/kit/dialogs/showSnackMessage';
import { openDialog } from '#/kit/pages/pageStack';
import { amountFieldText, enteredAmount } from '#/kit/text/money';
import { formatDecimalTr, parseQuantityText } from '#/kit/text/numbers';
import { Note } from '#/kit/views/Note';
import type { CommissionRule, UserRecord } from '#/model/user';

const kinds = [
  { key: 'toplam', label: 'Toplam satıştan' },
  { key: 'hedefUstu', label: 'Hedefi aşan kısımdan' },
] as const;

/** "Kural": how the business works out commissions. */
export async function editCommissionRule(business: UserRecord): Promise<void> {
  // Cancelling closes without a rule, which ends this here with nothing saved and no message.
  const primKurali = await openDialog(CommissionRuleDialog, { rule: business.primKurali });
  if (!primKurali) return;
  saveBusinessSettingsChange(business, { primKurali }, 'Prim kuralı');
  showSnackMessage('Prim kuralı kaydedildi.');
}

/**
 * A rate of 0 leaves the field empty, so the placeholder shows; `save` reads an empty field back
 * as 0.
 */
const shownRate = ({ oran }: CommissionRule) => (oran === 0 ? '' : formatDecimalTr(oran));

interface CommissionRuleDialogProps {
  rule: CommissionRule;
  close: (rule?: CommissionRule) => void;
}

function CommissionRuleDialog({ rule, close }: CommissionRuleDialogProps) {
  const [kind, setKind] = useState(rule.tur);
  const [rate, setRate] = useState(shownRate(rule));
  const [target, setTarget] = useState(amountFieldText(rule.hedef));
  const [problem, setProblem] = useState<string>();
  // The rate is compared as text, so "3,0" instead of a shown "3" counts as a change. The target
  // is compared as an amount, and just while its field is on screen.
  const isChanged =
    kind !== rule.tur ||
    rate !== shownRate(rule) ||
    (kind === 'hedefUstu' && enteredAmount(target) !== rule.hedef);

  function save() {
    // Empty means no commission, while text that can't be read gives null and is refused below.
    const oran = rate.trim() === '' ? 0 : parseQuantityText(rate);
    // Returns before `close`, so the dialog stays open with the message under the field. Both 0
    // and 100 are accepted.
    if (oran === null || oran < 0 || oran > 100) return setProblem('Oran 0 ile 100 arasında olmalı.');
    // Choosing 'toplam' stores a target of 0, even if one was typed before the switch.
    close({ tur: kind, oran, hedef: kind === 'hedefUstu' ? enteredAmount(target) : 0 });
  }

  return (
    <FormDialog title="Prim kuralı" onSubmit={save} submitLabel="Kaydet" onCancel={() => close()}>
      <DialogColumn>
        <Note>
          Aylık hesaplanır. Ayın satışı, o ay kabul edilen tekliflerin toplamıdır; kapanışta satışçıya yazılan
          fark primden düşer (satış iptal edildiyse düşmez).
        </Note>
        <SingleChoice label="Prim neyden hesaplanır" options={kinds} value={kind} onChosen={setKind} />
        <TextField
          autoFocus
          label="Prim oranı"
          placeholder="ör. 3"
          autoComplete="off"
          value={rate}
          onChange={({ target: field }) => {
            setRate(field.value);
            // The old message would otherwise stay under a corrected rate until the next submit.
            setProblem(undefined);
          }}
          error={problem !== undefined}
          helperText={problem}
          slotProps={{
            htmlInput: { inputMode: 'decimal' },
            input: { startAdornment: <InputAdornment position="start">%</InputAdornment> },
          }}
        />
        {kind === 'hedefUstu' && (
          <AmountField label="Aylık satış hedefi" value={target} onChange={setTarget} />
        )}
        {rule.oran > 0 && isChanged && (
          <Note>Yazılmamış prim varsa önce onu yaz: değişiklik onu da etkiler.</Note>
        )}
      </DialogColumn>
    </FormDialog>
  );
}
