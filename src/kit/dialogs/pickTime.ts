import { lazy } from 'react';
import { openDialog } from '#/kit/pages/pageStack';

export interface TimeOfDay {
  hour: number;
  minute: number;
}

const TimePickerDialog = lazy(() =>
  import('#/kit/dialogs/TimePickerDialog').then((m) => ({ default: m.TimePickerDialog })),
);

/** Asks for a time of day on a dial. */
export function pickTime(initial: TimeOfDay, helpText?: string): Promise<TimeOfDay | undefined> {
  return openDialog(TimePickerDialog, { initial, helpText });
}
