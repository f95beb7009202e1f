/*
 * Asks for the period of a statement, first from a sheet of ready choices and, if wanted, through
 * two date pickers. The sheet closes with a period or with the word `days`, which alone leads on
 * to the pickers.
 */
import { SheetFrame } from '#/kit/dialogs/DialogFrame';
import { pickDate } from '#/kit/dialogs/pickDate';
import { openDialog } from '#/kit/pages/pageStack';
import { momentAt, startOfMonth } from '#/kit/text/calendar';
import { ListRow } from '#/kit/views/ListRow';
import {
  type PeriodChoice,
  periodOfDays,
  type StatementPeriod,
  statementPeriodChoices,
} from '#/payroll/statement/statementPeriods';

/** "Hangi dönem?" Undefined when the person steps back. */
export async function pickStatementPeriod(month: Date): Promise<StatementPeriod | undefined> {
  const choices = statementPeriodChoices(month, new Date());
  const chosen = await openDialog(PeriodSheet, { choices });
  return chosen === 'days' ? askDays() : chosen;
}

async function askDays(): Promise<StatementPeriod | undefined> {
  const now = new Date();
  const day = { confirmText: 'Seç' };
  // Days can be picked from 1 January 2024 up to today.
  const first = await pickDate({
    first: momentAt(2024, 1),
    initial: startOfMonth(now),
    last: now,
    helpText: 'İlk gün',
    ...day,
  });
  // The second picker begins at the first day, so the range can't run backwards. If the first was
  // dismissed, it isn't opened and the result is undefined.
  const last = first && (await pickDate({ first, initial: now, last: now, helpText: 'Son gün', ...day }));
  return first && last && periodOfDays(first, last);
}

interface PeriodSheetProps {
  choices: readonly PeriodChoice[];
  close: (chosen?: PeriodChoice | 'days') => void;
}

function PeriodSheet({ choices, close }: PeriodSheetProps) {
  return (
    <SheetFrame title="Hangi dönem?">
      {choices.map((one) => (
        <ListRow key={one.choice} title={one.choice} onTap={() => close(one)} />
      ))}
      <ListRow title="Tarih aralığı seç" onTap={() => close('days')} />
    </SheetFrame>
  );
}
