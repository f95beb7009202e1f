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
import { openWhatsAppChat } from '#/kit/outside/outside';
import { pushScreen, replaceScreen } from '#/kit/pages/pageStack';
import { usePage } from '#/kit/pages/usePage';
import { normalizePhoneForWhatsApp } from '#/kit/text/phones';
import { joinNonBlankWithDot } from '#/kit/text/phrases';
import { type CustomerRecord, customerDisplayName, findCustomerById } from '#/model/customer';
import type { CustomerDeviceRecord } from '#/model/device';
import styles from './ReminderPage.module.css';

interface ReminderPageProps {
  title: string;
  customer: CustomerRecord;
  /** What the visit would be for. */
  device: CustomerDeviceRecord | undefined;
  summary: string[];
  /** Ready to be sent; whoever sends it may change it. */
  preparedMessage: () => string;
  /** The chat is open: nobody needs to be asked for some time. */
  onReminded: () => void;
  /** The ways to settle it without a message. */
  children: ReactNode;
}

/** A message that offers the customer a visit, and the appointment once he has answered. */
export function ReminderPage({ title, device, summary, onReminded, ...page }: ReminderPageProps) {
  const { isOpen } = usePage();
  const customers = useLive(useAppState().customers) ?? [];
  // His number may be added from here.
  const customer = findCustomerById(customers, page.customer.id) ?? page.customer;
  const [message, setMessage] = useState(page.preparedMessage);
  const [isSent, setIsSent] = useState(false);

  async function openChat() {
    const isOpened = await openWhatsAppChat(customer.tel, message);
    if (!isOpened || !isOpen()) return;
    onReminded();
    setIsSent(true);
  }

  return (
    <>
      <TopBar title={title} />
      <PageWidthBox>
        <PageColumn gap={16}>
          <div>
            <PageSubject>{customerDisplayName(customer)}</PageSubject>
            <p className={styles.hint}>{joinNonBlankWithDot(summary)}</p>
          </div>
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
              <span>Bu müşterinin telefon numarası yok.</span>
              <Button variant="outlined" onClick={() => pushScreen(customerEditorPage, { customer })}>
                Numara ekle
              </Button>
            </div>
          )}
          {isSent && (
            <Card>
              <p className={styles.next}>Müşteri gün verince randevuyu oluştur.</p>
              <Button
                variant="contained"
                onClick={() => replaceScreen(appointmentEditorPage, { customer, ...(device && { device }) })}
              >
                Randevu oluştur
              </Button>
            </Card>
          )}
          <div className={styles.otherWays}>{page.children}</div>
        </PageColumn>
      </PageWidthBox>
    </>
  );
}
