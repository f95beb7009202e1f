import { showCredentialsDialog } from '#/account/team/CredentialsDialog';
import { type Credentials, staffCredentialsText } from '#/account/team/credentialsText';
import { askSendByWhatsApp } from '#/account/team/SendByWhatsAppDialog';
import { openWhatsAppChat } from '#/kit/outside/outside';
import { normalizePhoneForWhatsApp } from '#/kit/text/phones';

/** Hands a new password over, by WhatsApp when the person has a number. */
export async function showStaffCredentials(credentials: Credentials, phone: string, title?: string) {
  const text = staffCredentialsText(credentials);
  const wantsToSend = normalizePhoneForWhatsApp(phone) && (await askSendByWhatsApp(text, phone, title));
  // Where WhatsApp doesn't open, the password would be lost with it.
  if (!wantsToSend || !(await openWhatsAppChat(phone, text))) await showCredentialsDialog(text, title);
}
