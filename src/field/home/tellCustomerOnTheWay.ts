import { openWhatsAppChat } from '#/kit/outside/outside';
import type { AppointmentRecord } from '#/model/appointment';
import { customerLetter } from '#/model/customerMessages';
import type { UserRecord } from '#/model/user';

export function tellCustomerOnTheWay(job: AppointmentRecord, business: UserRecord): Promise<boolean> {
  const customer = { ad: job.musteriAd, isletme: job.musteriIsletme };
  return openWhatsAppChat(
    job.musteriTel,
    customerLetter(customer, business, 'ustamız yola çıktı; kısa süre içinde yanınızda olacak.'),
  );
}
