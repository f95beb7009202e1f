/*
 * Asks for notifications on a phone and then follows the meetings until the caller ends it.
 */
import { promptForNotifications } from '#/notify/promptForNotifications';
import { followMeetings } from '#/notify/reminders/followMeetings';
import { isPhone } from '#/platform/isPhone';

const prompt = {
  title: 'Görüşmelerini haber verelim mi?',
  body: 'Tanıtım görüşmesinin saati, yarım saat önce telefonuna bildirim olarak gelir.',
};

/** For as long as the panel is shown; the returned function ends it. */
export function startMeetingReminders(): () => void {
  // The panel may close while the prompt is still waiting. Then stop does nothing yet, and this
  // flag keeps followMeetings from starting with nobody left to end it.
  let isHere = true;
  let stop = () => {};
  async function start() {
    await promptForNotifications(prompt, () => isHere);
    if (isHere) stop = followMeetings();
  }
  if (isPhone()) start().catch((error) => console.error('Görüşme hatırlatmaları başlatılamadı: ', error));
  return () => {
    isHere = false;
    stop();
  };
}
