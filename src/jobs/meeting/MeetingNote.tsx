import { IconAction } from '#/kit/controls/IconAction';
import type { AppointmentRecord } from '#/model/appointment';
import { isAppointmentOpen } from '#/model/appointmentState';
import IconEdit from '~icons/ic/outline-edit';
import styles from './OpenMeeting.module.css';

interface MeetingNoteProps {
  meeting: AppointmentRecord;
  onEdit: () => unknown;
}

export function MeetingNote({ meeting, onEdit }: MeetingNoteProps) {
  return (
    <div className={styles.note}>
      <div>
        <b>Keşif notu</b>
        {meeting.kesifNotu}
      </div>
      {isAppointmentOpen(meeting) && <IconAction label="Notu düzenle" icon={IconEdit} onClick={onEdit} />}
    </div>
  );
}
