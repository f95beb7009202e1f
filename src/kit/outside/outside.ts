import { showSnackMessage } from '#/kit/dialogs/showSnackMessage';
import { normalizePhoneForWhatsApp } from '#/kit/text/phones';
import { openOutside } from '#/platform/links';

const chatAddress = 'https://wa.me/';

/** Without a number, WhatsApp asks whom to write to. */
export function buildWhatsAppLink(number: string | null, text: string): string {
  const query = text || !number ? `?text=${encodeURIComponent(text)}` : '';
  return `${chatAddress}${number ?? ''}${query}`;
}

/** Links can hold a password: they are never logged. */
export async function launchExternalUrl(url: string): Promise<void> {
  if (!(await openOutside(url))) showSnackMessage('Açılamadı.');
}

/** Opens the chat with the text ready; sending stays with the person. */
export async function openWhatsAppChat(
  phone: string,
  text = '',
  { evenWithoutNumber = false } = {},
): Promise<void> {
  const number = normalizePhoneForWhatsApp(phone);
  if (number || evenWithoutNumber) await launchExternalUrl(buildWhatsAppLink(number, text));
  else showSnackMessage('Müşterinin geçerli bir telefon numarası yok.');
}

export async function callPhone(phone: string): Promise<void> {
  const digits = phone.replace(/[^\d+]/g, '');
  if (digits) await launchExternalUrl(`tel:${digits}`);
  else showSnackMessage('Telefon numarası yok.');
}
