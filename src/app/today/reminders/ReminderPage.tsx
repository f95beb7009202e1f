/*
 * The shared page behind the reminders: it shows the customer, offers a call, lets the user edit
 * and open a WhatsApp message, and leads to the appointment. The page that uses it supplies the
 * text and decides through onReminded and onPlanned what is stored; nothing is written here. The
 * customer is read from the live list, so a number added meanwhile brings up the call and chat
 * buttons without reopening the page.
 */
import Button from '@mui/material/Button';
import TextField from '@mui/material/TextField';
import { type ReactNode, useState } from 'react';
import { useAppState } from '#/account/appState';
import { customerEditorPage } from '#/customers/pages';
import { useLive } from '#/data/useLive';
import { appointmentEditorPage } from '#/jobs/pages';
import { LabelledAction } from '#/kit/controls/LabelledAction';
import { Card } from '#/kit/frames/Card';
import { PageColumn } from '#/kit/frames/PageColumn';
import { PageSubject } from '#/kit/frames/PageSubject';
import { PageWidthBox } from '#/kit/frames/PageWidthBox';
import { SectionHeading } from '#/kit/frames/SectionHeading';
import { TopBar } from '#/kit/frames/TopBar';
import { callPhone, openWhatsAppChat } from '#/kit/outside/outside';
import { pushScreen, replaceScreen } from '#/kit/pages/pageStack';
import { usePage } from '#/kit/pages/usePage';
import { dialledNumber, formatPhoneTr, normalizePhoneForWhatsApp } from '#/kit/text/phones';
import { joinNonBlankWithDot } from '#/kit/text/phrases';
import { type CustomerRecord, customerDisplayName, findCustomerById } from '#/model/customer';
import type { CustomerDeviceRecord } from '#/model/device';
import IconCall from '~icons/ic/outline-call';
import styles from './ReminderPage.module.css';

interface ReminderPageProps {
  title: string;
  customer: CustomerRecord;
  /** What the visit would be for. */
  device: CustomerDeviceRecord | undefined;
  /**
   * Joined with dots into one line under the name; blank parts are left out.
   */
  summary: string[];
  /** Ready to be sent; whoever sends it may change it. */
  preparedMessage: () => string;
  /** The chat is open: nobody needs to be asked for some time. */
  onReminded: () => void;
  /** Where the appointment doesn't end the reminder by itself. */
  onPlanned?: () => void;
  /** The ways to settle it without a message. */
  children: ReactNode;
}

/** The customer is offered a visit, by telephone or with a message; the appointment follows once he has answered. */
export function ReminderPage({ title, device, summary, onReminded, onPlanned, ...page }: ReminderPageProps) {
  const { isOpen } = usePage();
  // While the list is loading, or if he is no longer in it, the customer handed to the page is
  // used instead.
  const customers = useLive(useAppState().customers) ?? [];
  // His number may be added from here.
  const customer = findCustomerById(customers, page.customer.id) ?? page.customer;
  // Calling and WhatsApp are checked apart, since a number can be good for one and not for the
  // other.
  const canBeCalled = dialledNumber(customer.tel) !== '';
  // The function itself is handed to useState, so the text is prepared for the first render and
  // then belongs to the user. Later changes to the customer or the business don't overwrite what
  // he has typed.
  const [message, setMessage] = useState(page.preparedMessage);

  // Sends the text as it stands in the field now, not the one first prepared.
  async function openChat() {
    const isOpened = await openWhatsAppChat(customer.tel, message);
    // Opening the chat takes time, and the page may be closed meanwhile; then the reminder isn't
    // recorded. The same holds when the chat didn't open. Whether the message was really sent
    // can't be seen from here.
    if (isOpened && isOpen()) onReminded();
  }

  // The editor takes this page's place, and its result comes back after that. So onPlanned must
  // not count on this page still being shown.
  async function planVisit() {
    // Without a device the key is left out altogether instead of being passed as undefined.
    const isPlanned = await replaceScreen(appointmentEditorPage, { customer, ...(device && { device }) });
    // Leaving the editor without an appointment gives a falsy result, and nothing is reported.
    if (isPlanned) onPlanned?.();
  }

  // The number leads to one of three views: fit for WhatsApp, it gives the chat button; fit for
  // calls alone, a note that WhatsApp won't reach it; otherwise, a note that there is none. Both
  // notes come with the button to add a number.
  return (
    <>
      <TopBar title={title} />
      <PageWidthBox>
        <PageColumn gap={16}>
          <div>
            <PageSubject>{customerDisplayName(customer)}</PageSubject>
            <p className={styles.hint}>{joinNonBlankWithDot(summary)}</p>
          </div>
          {canBeCalled && (
            <Button variant="outlined" startIcon={<IconCall />} onClick={() => callPhone(customer.tel)}>
              Ara · {formatPhoneTr(customer.tel)}
            </Button>
          )}
          <div className={styles.message}>
            <SectionHeading title="Gidecek mesaj" />
            <TextField
              multiline
              minRows={6}
              maxRows={20}
              value={message}
              onChange={({ target }) => setMessage(target.value)}
              slotProps={{ htmlInput: { 'aria-label': 'Gidecek mesaj', autoCapitalize: 'sentences' } }}
            />
            <p className={styles.hint}>
              WhatsApp bu mesajla açılır, gönder'e sen basarsın. Mesaj senin numarandan gider.
            </p>
          </div>
          {normalizePhoneForWhatsApp(customer.tel) ? (
            <LabelledAction label="WhatsApp'ta aç" onPressed={openChat} />
          ) : (
            <div className={styles.noNumber}>
              <span>
                {canBeCalled ? 'Bu numaraya WhatsApp gitmez.' : 'Bu müşterinin telefon numarası yok.'}
              </span>
              <Button variant="outlined" onClick={() => pushScreen(customerEditorPage, { customer })}>
                Numara ekle
              </Button>
            </div>
          )}
          <Card>
            <p className={styles.next}>Müşteri gün verince randevuyu oluştur.</p>
            <Button variant="contained" onClick={planVisit}>
              Randevu oluştur
            </Button>
          </Card>
          <div className={styles.otherWays}>{page.children}</div>
        </PageColumn>
      </PageWidthBox>
    </>
  );
}
