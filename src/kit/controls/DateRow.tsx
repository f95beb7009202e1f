import Button from '@mui/material/Button';
import { pickDate } from '#/kit/dialogs/pickDate';
import { usePage } from '#/kit/pages/usePage';
import { formatDateLong } from '#/kit/text/dates';
import styles from './DateRow.module.css';

interface DateRowProps {
  label: string;
  /** Above the calendar; the label unless told otherwise. */
  question?: string;
  value: Date | null;
  first: Date;
  last: Date;
  onPicked: (day: Date) => void;
  /** Without it the date can be changed, but not removed. */
  onCleared?: () => void;
}

export function DateRow({ label, question = label, value, first, last, onPicked, onCleared }: DateRowProps) {
  const { isOpen } = usePage();

  async function pick() {
    const initial = value ?? new Date();
    const day = await pickDate({ first, initial, last, helpText: question });
    if (day && isOpen()) onPicked(day);
  }

  return (
    <div className={styles.row}>
      <button type="button" className={styles.date} onClick={pick}>
        <span>{label}</span>
        <b>{value ? formatDateLong(value) : 'Girilmedi'}</b>
      </button>
      {value && onCleared && (
        <Button aria-label={`${label}: temizle`} onClick={onCleared}>
          Temizle
        </Button>
      )}
    </div>
  );
}
