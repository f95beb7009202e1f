import { openWhatsAppChat } from '#/kit/outside/outside';
import type { AppointmentRecord } from '#/model/appointment';
import { customerGreeting, messageClosing } from '#/model/customerMessages';
import type { UserRecord } from '#/model/user';

export function tellCustomerOnTheWay(job: AppointmentRecord, business: UserRecord): Promise<boolean> {
  const greeting = customerGreeting(job.musteriAd, job.musteriIsletme);
  const closing = messageClosing(business);
  return openWhatsAppChat(
    job.musteriTel,
    `${greeting},\nustamız yola çıktı; kısa süre içinde yanınızda olacak.${closing}`,
  );
}
