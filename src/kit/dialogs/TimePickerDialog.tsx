import Button from '@mui/material/Button';
import { TimeClock } from '@mui/x-date-pickers/TimeClock';
import { useState } from 'react';
import { DialogFrame } from '#/kit/dialogs/DialogFrame';
import { PickerTexts } from '#/kit/dialogs/PickerTexts';
import type { TimeOfDay } from '#/kit/dialogs/pickTime';
import styles from './pickers.module.css';

interface TimePickerDialogProps {
  initial: TimeOfDay;
  helpText?: string;
  close: (time?: TimeOfDay) => void;
}

const parts = [
  { view: 'hours', name: 'Saat' },
  { view: 'minutes', name: 'Dakika' },
] as const;

export function TimePickerDialog({ initial, helpText, close }: TimePickerDialogProps) {
  // Only its clock counts; on this day no clock jumps.
  const [time, setTime] = useState(() => new Date(2020, 0, 1, initial.hour, initial.minute));
  const [view, setView] = useState<'hours' | 'minutes'>('hours');
  const figures = { hours: time.getHours(), minutes: time.getMinutes() };

  return (
    <DialogFrame
      width={340}
      title={helpText ?? 'Saat seç'}
      actions={
        <>
          <Button onClick={() => close()}>Vazgeç</Button>
          <Button variant="contained" onClick={() => close({ hour: figures.hours, minute: figures.minutes })}>
            Tamam
          </Button>
        </>
      }
    >
      <div className={styles.time}>
        {parts.map((part) => (
          <button
            key={part.view}
            type="button"
            aria-label={`${part.name} ${figures[part.view]}`}
            aria-pressed={view === part.view}
            onClick={() => setView(part.view)}
          >
            {String(figures[part.view]).padStart(2, '0')}
          </button>
        ))}
      </div>
      <PickerTexts>
        <TimeClock
          autoFocus
          className={view === 'hours' ? `${styles.dial} ${styles.hours}` : styles.dial!}
          ampm={false}
          value={time}
          view={view}
          onViewChange={(next) => setView(next === 'minutes' ? 'minutes' : 'hours')}
          onChange={(chosen) => chosen && setTime(chosen)}
        />
      </PickerTexts>
    </DialogFrame>
  );
}
