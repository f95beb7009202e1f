import Button from '@mui/material/Button';
import { appointmentPage } from '#/jobs/pages';
import { pushScreen } from '#/kit/pages/pageStack';
import { formatDateDdMmYyyy } from '#/kit/text/dates';
import type { AppointmentRecord } from '#/model/appointment';
import IconCalendar from '~icons/ic/outline-calendar-today';

interface VisitDateButtonProps {
  date: Date;
  /** Stands in the calendar already. */
  openVisit: AppointmentRecord | undefined;
  /** Its contract still moves it; else its own page does. */
  isMovable: boolean;
  onPick: () => unknown;
}

export function VisitDateButton({ date, openVisit, isMovable, onPick }: VisitDateButtonProps) {
  const isPlanned = openVisit && !isMovable;
  return (
    <Button
      variant="outlined"
      startIcon={<IconCalendar />}
      onClick={isPlanned ? () => pushScreen(appointmentPage, { appointmentId: openVisit.id }) : onPick}
    >
      {openVisit ? 'Takvimde' : 'Sonraki ziyaret'}: {formatDateDdMmYyyy(isPlanned ? openVisit.zaman : date)}
    </Button>
  );
}
