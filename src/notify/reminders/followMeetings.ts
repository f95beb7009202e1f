import { watchProspectMeetings } from '#/data/adminQueries';
import { meetingReminderIds, meetingReminders } from '#/notify/reminders/meetingReminders';
import { replaceReminders } from '#/notify/reminders/replaceReminders';

/** Keeps the phone's reminders in step with the meetings, until the returned function is called. */
export function followMeetings(): () => void {
  const following = watchProspectMeetings().subscribe({
    next: (leads) => {
      const planned = meetingReminders(leads, new Date());
      void replaceReminders(meetingReminderIds, planned, 'Görüşme hatırlatmaları planlanamadı: ');
    },
    error: (error) => console.warn('Görüşmeler: ', error),
  });
  return () => following.unsubscribe();
}
