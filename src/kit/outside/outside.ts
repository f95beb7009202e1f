import { showSnackMessage } from '#/kit/dialogs/showSnackMessage';
import { dialledNumber, normalizePhoneForWhatsApp } from '#/kit/text/phones';
import { openOutside } from '#/platform/links';

const chatAddress = 'https://wa.me/';

/** Without a number, WhatsApp asks whom to write to. */
export function buildWhatsAppLink(number: string | null, text: string): string {
  const query = text || !number ? `?text=${encodeURIComponent(text)}` : '';
  return `${chatAddress}${number ?? ''}${query}`;
}

/** False when nothing opened it, which has been said then. Links can hold a password: they are never logged. */
export async function launchExternalUrl(url: string): Promise<boolean> {
  const isOpened = await openOutside(url);
  if (!isOpened) showSnackMessage('Açılamadı.');
  return isOpened;
}

/** Opens the chat with the text ready; sending stays with the person. False when there is no chat. */
export async function openWhatsAppChat(
  phone: string,
  text = '',
  { evenWithoutNumber = false } = {},
): Promise<boolean> {
  const number = normalizePhoneForWhatsApp(phone);
  if (number || evenWithoutNumber) return launchExternalUrl(buildWhatsAppLink(number, text));
  showSnackMessage('Müşterinin geçerli bir telefon numarası yok.');
  return false;
}

export async function callPhone(phone: string): Promise<void> {
  const number = dialledNumber(phone);
  if (number) await launchExternalUrl(`tel:${number}`);
  else showSnackMessage('Telefon numarası yok.');
}
