import { showSnackMessage } from '#/kit/dialogs/showSnackMessage';
import { openWhatsAppChat } from '#/kit/outside/outside';
import { normalizePhoneForWhatsApp } from '#/kit/text/phones';
import { supportPhone } from '#/platform/deployment';

/**
 * `named` is the number that the cloud gives, which may be newer than this release. Who runs a server of his own has
 * hardly a support line: WhatsApp would then ask to whom of one's friends this goes.
 */
export async function writeToSupport(named: string | null | undefined, text: string): Promise<void> {
  const number = [named, supportPhone].find((phone) => phone && normalizePhoneForWhatsApp(phone));
  if (number) await openWhatsAppChat(number, text);
  else showSnackMessage('Destek numarası henüz tanımlı değil. Hesabı açan kişiyle görüş.');
}
