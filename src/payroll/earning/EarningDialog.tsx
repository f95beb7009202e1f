/*
 * Asks what a technician earns for a job, as an amount and the name of the work. Tapping a chip
 * fills in the amount, but typing afterwards leaves the chip chosen, so the label handed to
 * `close` may belong to another amount. Cancelling calls `close` without an argument, which
 * differs from saving an empty field.
 */
import { useState } from 'react';
import { AmountField } from '#/kit/controls/AmountField';
import { SingleChoice } from '#/kit/controls/SingleChoice';
import { DialogColumn } from '#/kit/dialogs/DialogColumn';
import { FormDialog } from '#/kit/dialogs/FormDialog';
import { amountFieldText, formatLira, parseMoneyRounded } from '#/kit/text/money';
import { formatNumberTr } from '#/kit/text/numbers';
import { Note } from '#/kit/views/Note';
import type { AppointmentRecord } from '#/model/appointment';
import { earnsNothing } from '#/model/earnings';
import type { EarningChoice } from '#/payroll/earning/earningChoices';

interface EarningDialogProps {
  job: AppointmentRecord;
  choices: readonly EarningChoice[];
  /** What the quote comes to. */
  suggestion: EarningChoice | undefined;
  /** The amount is null where the field was left empty: it isn't written then. */
  close: (earning?: { amount: number | null; label: string }) => void;
}

const chipText = ({ ad, tutar }: EarningChoice) => `${ad} · ${formatLira(tutar)}`;

export function EarningDialog({ job, choices, suggestion, close }: EarningDialogProps) {
  // An amount of 0 alone doesn't tell a job settled at nothing from one not yet written, so
  // `earnsNothing` is asked too.
  const isWritten = job.hakedis !== 0 || earnsNothing(job);
  const [typed, setTyped] = useState(
    isWritten ? formatNumberTr(job.hakedis) : amountFieldText(suggestion?.tutar ?? 0),
  );
  // The visible text is the key that leads from a tapped option back to its choice. The prefix
  // keeps the quote's suggestion apart from a list item of the same name and amount, and its place
  // at the front makes it the first match below.
  const chips = new Map([
    ...(suggestion ? [[`Tekliften: ${chipText(suggestion)}`, suggestion] as const] : []),
    ...choices.map((choice) => [chipText(choice), choice] as const),
  ]);
  // A name already written wins over the quote's suggestion.
  const proposed = isWritten || !suggestion ? job.hakedisKalem : suggestion.ad;
  const [chosen, setChosen] = useState(() =>
    [...chips.keys()].find((text) => chips.get(text)!.ad === proposed),
  );
  // With no chip chosen the proposed name is kept, so work that is no longer on the list doesn't
  // lose its name on saving.
  const label = chips.get(chosen ?? '')?.ad ?? proposed;

  function choose(text: string) {
    setChosen(text);
    setTyped(amountFieldText(chips.get(text)!.tutar));
  }

  return (
    <FormDialog
      title={`${job.musteriAd} · hak ediş`}
      submitLabel="Kaydet"
      onSubmit={() => close({ amount: parseMoneyRounded(typed), label })}
      onCancel={() => close()}
    >
      <DialogColumn>
        {chips.size > 0 ? (
          <SingleChoice label="Yapılan iş" options={[...chips.keys()]} value={chosen} onChosen={choose} />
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
