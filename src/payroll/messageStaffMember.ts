import type { SessionState } from '#/account/SessionState';
import { openWhatsAppChat } from '#/kit/outside/outside';

/** Opens a message to a member. Without his number, WhatsApp asks whom to write to. */
export function messageStaffMember(
  { staffAccounts }: Pick<SessionState, 'staffAccounts'>,
  uid: string,
  text: string,
): Promise<boolean> {
  const member = staffAccounts.value?.find(({ id }) => id === uid);
  return openWhatsAppChat(member?.telefon ?? '', text, { evenWithoutNumber: true });
}
