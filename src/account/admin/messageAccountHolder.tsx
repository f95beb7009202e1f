import TextField from '@mui/material/TextField';
import { useState } from 'react';
import { accountMessageTemplates } from '#/account/admin/accountMessageTemplates';
import { accountName } from '#/account/admin/accountTexts';
import { SheetFrame } from '#/kit/dialogs/DialogFrame';
import { FormDialog } from '#/kit/dialogs/FormDialog';
import { showSnackMessage } from '#/kit/dialogs/showSnackMessage';
import { AlignedRows } from '#/kit/frames/AlignedRows';
import { openWhatsAppChat } from '#/kit/outside/outside';
import { openDialog } from '#/kit/pages/pageStack';
import { normalizePhoneForWhatsApp } from '#/kit/text/phones';
import { ListRow } from '#/kit/views/ListRow';
import type { UserRecord } from '#/model/user';
import IconEdit from '~icons/ic/outline-edit';
import styles from './messageAccountHolder.module.css';

/** Offers ready messages, lets the chosen one be changed, and opens the chat with it. */
export async function messageAccountHolder(account: UserRecord): Promise<void> {
  const { firmaTel } = account;
  if (!normalizePhoneForWhatsApp(firmaTel)) {
    return showSnackMessage('Bu ustanın geçerli bir telefon numarası yok. Önce bilgilerini düzenle.');
  }
  const chosen = await openDialog(MessageSheet, { account });
  if (chosen === undefined) return;
  const text = chosen && (await openDialog(ReviewDialog, { text: chosen }));
  if (text !== undefined) await openWhatsAppChat(firmaTel, text.trim());
}

function MessageSheet({ account, close }: { account: UserRecord; close: (text?: string) => void }) {
  return (
    <SheetFrame title={`${accountName(account)} · WhatsApp`} width={480}>
      <AlignedRows>
        {accountMessageTemplates(account).map(({ title, text }) => (
          <ListRow key={title} isShort title={title} detail={text} onTap={() => close(text)} />
        ))}
        <ListRow
          leading={<IconEdit className={styles.icon} aria-hidden />}
          title="Kendim yazacağım"
          onTap={() => close('')}
        />
      </AlignedRows>
    </SheetFrame>
  );
}

function ReviewDialog({ text, close }: { text: string; close: (text?: string) => void }) {
  const [typed, setTyped] = useState(text);
  return (
    <FormDialog
      title="Mesajı kontrol et"
      width={480}
      submitLabel="WhatsApp'ta aç"
      onSubmit={() => close(typed)}
      onCancel={() => close()}
    >
      <TextField
        fullWidth
        multiline
        minRows={4}
        maxRows={10}
        value={typed}
        onChange={({ target }) => setTyped(target.value)}
        slotProps={{ htmlInput: { 'aria-label': 'Mesaj', autoCapitalize: 'sentences' } }}
      />
    </FormDialog>
  );
}
