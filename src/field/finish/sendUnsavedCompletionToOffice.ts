/*
 * Hands a completion that couldn't be saved to the office as a WhatsApp message, and lets go of
 * the kept copy once the technician says that he has sent it. The text is made from the completion
 * alone, so it needs no answer from the server.
 */
import type { DataRepository } from '#/data/repository';
import { unsavedCompletions } from '#/field/finish/saveJobCompletion';
import type { UnsavedCompletion } from '#/field/finish/unsavedCompletion';
import { unsavedCompletionShareText } from '#/field/finish/unsavedCompletionTexts';
import { confirmAction } from '#/kit/dialogs/confirmAction';
import { openWhatsAppChat } from '#/kit/outside/outside';
import { currentActorName } from '#/model/rights';

/** The technician writes to the office what the application couldn't bring there. */
export async function sendUnsavedCompletionToOffice(
  { person, business }: DataRepository,
  completion: UnsavedCompletion,
): Promise<void> {
  const text = unsavedCompletionShareText(completion, currentActorName(person, business));
  await openWhatsAppChat(business.telefon, text, { evenWithoutNumber: true });
  // Opening the chat doesn't tell whether he really sent the message, so he is asked. Unless he
  // says yes, the completion stays kept and he can send it later.
  const isSent = await confirmAction({
    title: 'Ofise gönderdin mi?',
    text: 'Gönderdiysen kart kalkar. Fotoğraflar telefonunda kalır, internet gelince gönderilir.',
    yes: 'Gönderdim, kaldır',
    destructive: false,
  });
  if (isSent) await unsavedCompletions.removeUnsavedCompletion(completion.randevuId);
}
