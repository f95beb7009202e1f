import Button from '@mui/material/Button';
import { type LeadForm, meetingMessageText, meetingQuestion, withMeeting } from '#/customers/leads/leadForm';
import { meetingTimeText } from '#/customers/leads/leadRowTexts';
import { IconAction } from '#/kit/controls/IconAction';
import { pickDate } from '#/kit/dialogs/pickDate';
import { pickTime } from '#/kit/dialogs/pickTime';
import { openWhatsAppChat } from '#/kit/outside/outside';
import { usePage } from '#/kit/pages/usePage';
import { atTime, clockOf } from '#/kit/text/calendar';
import { normalizePhoneForWhatsApp } from '#/kit/text/phones';
import { useNow } from '#/kit/useNow';
import IconChat from '~icons/ic/outline-chat';
import IconEvent from '~icons/ic/outline-event';
import IconEventAvailable from '~icons/ic/outline-event-available';
import IconClose from '~icons/ic/round-close';
import styles from './LeadMeeting.module.css';

interface LeadMeetingProps {
  form: LeadForm;
  edit: (changes: Partial<LeadForm>) => void;
}

/** The meeting at which the application is shown to somebody. */
export function LeadMeeting({ form, edit }: LeadMeetingProps) {
  const now = useNow();
  const { isOpen } = usePage();
  const { randevu, tel } = form;

  async function pickLeadMeeting() {
    const { start, ...question } = meetingQuestion(randevu, new Date());
    const day = await pickDate(question);
    if (!day || !isOpen()) return;
    const time = await pickTime(clockOf(start));
    if (time) edit(withMeeting(form, atTime(day, time.hour, time.minute)));
  }

  if (!randevu) {
    return (
      <Button className={styles.give} startIcon={<IconEventAvailable />} onClick={pickLeadMeeting}>
        Randevu ver
      </Button>
    );
  }
  return (
    <div className={styles.card}>
      <div className={styles.row}>
        <IconEvent className={styles.icon} aria-hidden />
        <span className={styles.time}>{meetingTimeText(randevu, now)}</span>
        <Button onClick={pickLeadMeeting}>Değiştir</Button>
        <IconAction label="Randevuyu kaldır" icon={IconClose} onClick={() => edit({ randevu: null })} />
      </div>
      <p className={styles.hint}>Telefonuna yarım saat önce hatırlatma gelir.</p>
      {normalizePhoneForWhatsApp(tel) && (
        <Button
          className={styles.tell}
          startIcon={<IconChat />}
          onClick={() => openWhatsAppChat(tel, meetingMessageText(form, randevu))}
        >
          Randevuyu WhatsApp'tan bildir
        </Button>
      )}
    </div>
  );
}
