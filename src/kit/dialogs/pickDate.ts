import { lazy } from 'react';
import { openDialog } from '#/kit/pages/pageStack';

export interface DateQuestion {
  first: Date;
  initial: Date;
  last: Date;
  /** What the day is for, such as "Bitiş tarihi". */
  helpText?: string;
  cancelText?: string;
  confirmText?: string;
}

const DatePickerDialog = lazy(() =>
  import('#/kit/dialogs/DatePickerDialog').then((m) => ({ default: m.DatePickerDialog })),
);

/** Asks for a day; gives its midnight, or undefined. Times of day in the question don't matter. */
export function pickDate(question: DateQuestion): Promise<Date | undefined> {
  return openDialog(DatePickerDialog, question);
}
