import { useState } from 'react';
import { AmountField } from '#/kit/controls/AmountField';
import { ChoiceChipGroup } from '#/kit/controls/ChoiceChipGroup';
import { DialogColumn } from '#/kit/dialogs/DialogColumn';
import { FormDialog } from '#/kit/dialogs/FormDialog';
import { amountFieldText, enteredAmount, formatLira } from '#/kit/text/money';
import { Note } from '#/kit/views/Note';
import type { AppointmentRecord } from '#/model/appointment';
import type { EarningChoice } from '#/payroll/earning/earningChoices';

interface EarningDialogProps {
  job: AppointmentRecord;
  choices: readonly EarningChoice[];
  /** What the quote comes to. */
  suggestion: EarningChoice | undefined;
  close: (earning?: { amount: number; label: string }) => void;
}

const chipText = ({ ad, tutar }: EarningChoice) => `${ad} · ${formatLira(tutar)}`;

export function EarningDialog({ job, choices, suggestion, close }: EarningDialogProps) {
  const isWritten = job.hakedis !== 0;
  const [typed, setTyped] = useState(amountFieldText(isWritten ? job.hakedis : (suggestion?.tutar ?? 0)));
  const [label, setLabel] = useState(isWritten || !suggestion ? job.hakedisKalem : suggestion.ad);
  const chips = new Map([
    ...(suggestion ? [[`Tekliften: ${chipText(suggestion)}`, suggestion] as const] : []),
    ...choices.map((choice) => [chipText(choice), choice] as const),
  ]);
  const selected = [...chips].filter(([, { ad }]) => ad === label).map(([text]) => text);

  function choose(text: string | undefined) {
    const choice = chips.get(text ?? '');
    if (!choice) return;
    setLabel(choice.ad);
    setTyped(amountFieldText(choice.tutar));
  }

  return (
    <FormDialog
      title={`${job.musteriAd} · hak ediş`}
      submitLabel="Kaydet"
      onSubmit={() => close({ amount: enteredAmount(typed), label })}
      onCancel={() => close()}
    >
      <DialogColumn>
        {chips.size > 0 ? (
          <ChoiceChipGroup
            label="Yapılan iş"
            options={[...chips.keys()]}
            selected={new Set(selected)}
            keepOneSelected
            onChanged={([text]) => choose(text)}
          />
        ) : (
          <Note>
            Hak ediş listesi boş; tutarı elle yaz. Patron ya da muhasebe İşçilik listesinde "Ustaya" sütununu
            doldurur.
          </Note>
        )}
        <AmountField autoFocus label="Tutar" value={typed} onChange={setTyped} />
      </DialogColumn>
    </FormDialog>
  );
}
