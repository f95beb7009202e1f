import Button from '@mui/material/Button';
import TextField from '@mui/material/TextField';
import { appointmentReminderText } from '#/jobs/editor/customerMessage';
import type { AppointmentEditor } from '#/jobs/editor/useAppointmentEditor';
import { WarningLine } from '#/jobs/editor/WarningLine';
import { ActionButton } from '#/kit/controls/ActionButton';
import { SectionHeading } from '#/kit/frames/SectionHeading';
import { openWhatsAppChat } from '#/kit/outside/outside';
import { formatDayMonthTime } from '#/kit/text/dates';
import IconChat from '~icons/ic/outline-chat';
import IconInfo from '~icons/ic/outline-info';
import styles from './sections.module.css';

/** The confirmation that goes to the customer. It follows the choices until somebody writes in it. */
export function MessageSection({ editor }: { editor: AppointmentEditor }) {
  const { start, message, messageIsOutOfDate, editMessage, renewMessage, opened, business, now } = editor;
  const { appointment, customer } = opened;
  // A reminder names the hour that is stored, and another one is about to be.
  const isMoved = appointment?.zaman.getTime() !== start.getTime();
  const mayRemind = appointment && appointment.zaman > now && !isMoved && editor.canSendMessage;
  return (
    <section className={styles.section}>
      <SectionHeading title="Müşteriye gidecek onay" />
      {messageIsOutOfDate && (
        <div>
          <WarningLine icon={IconInfo}>
            Mesajı sen değiştirdin; yeni gün ve saat ({formatDayMonthTime(start)}) mesajda yok.
          </WarningLine>
          <Button onClick={renewMessage}>Mesajı yenile</Button>
        </div>
      )}
      <TextField
        multiline
        minRows={8}
        maxRows={20}
        value={message}
        onChange={({ target }) => editMessage(target.value)}
        slotProps={{ htmlInput: { 'aria-label': 'Müşteriye gidecek onay', autoCapitalize: 'sentences' } }}
      />
      {mayRemind && (
        <ActionButton
          startIcon={<IconChat />}
          onClick={() =>
            openWhatsAppChat(
              customer.tel,
              appointmentReminderText(customer, business, appointment.zaman, new Date()),
            )
          }
        >
          Müşteriye hatırlat (WhatsApp)
        </ActionButton>
      )}
    </section>
  );
}
