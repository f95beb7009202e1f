import Button from '@mui/material/Button';
import { DateCalendar } from '@mui/x-date-pickers/DateCalendar';
import { useState } from 'react';
import { DialogFrame } from '#/kit/dialogs/DialogFrame';
import { PickerTexts } from '#/kit/dialogs/PickerTexts';
import type { DateQuestion } from '#/kit/dialogs/pickDate';
import { clockOf, momentAt } from '#/kit/text/calendar';
import { formatDate, formatDayMonthWeekday } from '#/kit/text/dates';
import styles from './pickers.module.css';

interface DatePickerDialogProps extends DateQuestion {
  close: (day?: Date) => void;
}

/** The calendar thinks in the phone's days, the business in those of Turkey. */
function toPhone(date: Date): Date {
  const { year, month, day } = clockOf(date);
  return new Date(year, month - 1, day);
}
const fromPhone = (day: Date) => momentAt(day.getFullYear(), day.getMonth() + 1, day.getDate());

/** A date of long ago may lie outside what can be chosen now. */
const firstShown = ({ first, initial, last }: DateQuestion) =>
  initial < first ? first : initial > last ? last : initial;

export function DatePickerDialog({ close, ...question }: DatePickerDialogProps) {
  const { first, last, ...texts } = question;
  const [day, setDay] = useState(toPhone(firstShown(question)));
  return (
    <DialogFrame
      width={360}
      title={texts.helpText ?? 'Tarih seç'}
      actions={
        <>
          <Button onClick={() => close()}>{texts.cancelText ?? 'Vazgeç'}</Button>
          <Button variant="contained" onClick={() => close(fromPhone(day))}>
            {texts.confirmText ?? 'Tamam'}
          </Button>
        </>
      }
    >
      <div className={styles.chosen}>{formatDayMonthWeekday(fromPhone(day))}</div>
      <PickerTexts>
        <DateCalendar
          autoFocus
          className={styles.calendar}
          value={day}
          minDate={toPhone(first)}
          maxDate={toPhone(last)}
          dayOfWeekFormatter={(weekday) => formatDate(fromPhone(weekday), 'EEE')}
          onChange={(chosen) => chosen && setDay(chosen)}
        />
      </PickerTexts>
    </DialogFrame>
  );
}
